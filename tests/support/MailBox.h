#pragma once

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

#include "engine/base/Mail.h"

/// A real mail server on this machine. Each `Open` takes one letter.
class MailBox {
public:
    MailBox() : folder_(std::filesystem::temp_directory_path() / ("scrumble-mail-" + std::to_string(::getpid())))
    {
        std::filesystem::create_directories(folder_);
        const std::string make =
            "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -days 2 -subj /CN=localhost -addext "
            "subjectAltName=DNS:localhost -keyout " +
            folder_ + "/key.pem -out " + folder_ + "/certificate.pem 2>/dev/null";
        if (std::system(make.c_str()) != 0)
            std::fprintf(stderr, "There is no certificate for the mail server\n");
        account = {"localhost", 0, "dog@example.com", "bone", folder_ + "/certificate.pem"};
    }
    MailBox(const MailBox&) = delete;
    ~MailBox()
    {
        TakeLetter();
        std::filesystem::remove_all(folder_);
    }

    /// Sets `account.port` unless it has one. Modes: "plain" can't encrypt, "closed" knows nobody,
    /// "silent" says nothing more once it has the text.
    bool Open(const std::string& mode = "open")
    {
        const std::string run = "node tests/engine/base/data/mail_server.js " + folder_ + "/certificate.pem " +
                                folder_ + "/key.pem " + mode + " " + std::to_string(account.port);
        output_ = ::popen(run.c_str(), "r");
        char line[64];
        if (!output_ || !std::fgets(line, sizeof line, output_))
            return false;
        account.port = std::atoi(line);
        return true;
    }
    /// All that the server got to know, once the connection has ended.
    std::string TakeLetter()
    {
        std::string received;
        char line[1024];
        while (output_ && std::fgets(line, sizeof line, output_))
            received += line;
        if (output_)
            ::pclose(output_);
        output_ = nullptr;
        return received;
    }

    engine::MailServer account;

private:
    const std::string folder_;
    std::FILE* output_ = nullptr;
};
