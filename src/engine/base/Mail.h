#pragma once

#include <string>
#include <vector>

#include "engine/tasks/Task.h"

namespace engine {

/// Who takes letters for delivery. The password never leaves the device unless the connection is encrypted and the
/// server has proven its name.
struct MailServer {
    std::string host;
    int port = 587;
    std::string user, password;
    std::string certificates;  ///< file of those to be trusted; empty: the system's own
    double timeout = 10;       ///< seconds for all of it
};

struct Mail {
    struct Attachment {
        std::string name;
        std::string type;  ///< such as "image/png"
        std::string content;
    };

    std::string sender, senderName;  ///< address, and what is shown in its place
    std::string receiver;
    std::string subject, text;
    std::vector<Attachment> attachments;
};

/// Hands the letter over on another thread, so no frame waits for it. Throws a std::runtime_error with the reason if
/// the server doesn't take it.
Task<void> SendMail(MailServer server, Mail mail);

}  // namespace engine
