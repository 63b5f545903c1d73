/*
 * Sends a mail over SMTP with libcurl while frames go on. A coroutine starts the blocking transfer
 * on another thread, looks once a frame whether it is done, and then passes on its exception, if
 * any. That thread only refers to the server, the mail and the flag in the coroutine's frame, so
 * these must outlive it: dropping the task sets the flag and waits for the thread.
 */
#include "engine/base/Mail.h"

#include <curl/curl.h>
#include <fmt/chrono.h>
#include <fmt/format.h>

#include <atomic>
#include <chrono>
#include <future>
#include <memory>
#include <random>
#include <stdexcept>

namespace engine {

namespace {

/// Text for a line of the head, which may hold plain letters only. Whatever it contains, it can't begin a new line.
std::string Encode(std::string_view text)
{
    constexpr char kLetters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    // 45 bytes become 60 letters; with the 12 around them that makes 72. A multiple of 3 also
    // keeps full words free of padding.
    constexpr std::size_t kLongest = 45;  // bytes in one word, which may have 75 letters
    std::string encoded;
    while (!text.empty()) {
        std::size_t length = std::min(text.size(), kLongest);
        // Bytes of the form 10xxxxxx continue a UTF-8 letter, so the cut moves back until the next
        // word starts with a first byte. At least one byte is taken, or broken text would loop
        // forever.
        while (length < text.size() && length > 1 && (text[length] & 0xc0) == 0x80)
            --length;  // never in the middle of a letter
        // A line break followed by a space continues the same line of the head.
        encoded += encoded.empty() ? "=?UTF-8?B?" : "\r\n =?UTF-8?B?";
        for (std::size_t i = 0; i < length; i += 3) {
            unsigned bits = 0;
            for (std::size_t j = i; j < i + 3; ++j)
                bits = bits << 8 | (j < length ? static_cast<unsigned char>(text[j]) : 0u);
            // Three bytes make four letters of 6 bits, and missing bytes show as "=". For "Hi" the
            // length is 2, so j = 3 is padded: "SGk=".
            for (std::size_t j = 0; j < 4; ++j)
                encoded += i + j <= length ? kLetters[bits >> (18 - 6 * j) & 63] : '=';
        }
        encoded += "?=";
        text.remove_prefix(length);
    }
    return encoded;
}

void CheckAddress(const std::string& address)
{
    // Spaces, control characters and angle brackets could end the address or its line early. Bytes
    // beyond ASCII fail too, whether char is signed or not.
    const bool plain =
        std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c < 127 && c != '<' && c != '>'; });
    if (!plain || address.find('@') == std::string::npos)
        throw std::runtime_error(fmt::format("\"{}\" is no mail address", address));
}

struct List {
    curl_slist* first = nullptr;
    // curl copies the line, so a temporary string will do. The list itself has to live until the
    // transfer is over.
    void Add(const std::string& line) { first = curl_slist_append(first, line.c_str()); }
    ~List() { curl_slist_free_all(first); }
};

/// Runs on its own thread.
void Deliver(const MailServer& server, const Mail& mail, const std::atomic<bool>& calledOff)
{
    CheckAddress(mail.sender);
    CheckAddress(mail.receiver);
    const std::unique_ptr<CURL, void (*)(CURL*)> curl(curl_easy_init(), curl_easy_cleanup);
    const std::unique_ptr<curl_mime, void (*)(curl_mime*)> parts(curl_mime_init(curl.get()), curl_mime_free);

    List head, receivers;
    std::random_device random;
    const auto now = std::chrono::system_clock::to_time_t(std::chrono::system_clock::now());
    head.Add(fmt::format("Date: {:%a, %d %b %Y %H:%M:%S} +0000", fmt::gmtime(now)));
    head.Add(
        fmt::format("Message-ID: <{:08x}{:08x}{}>", random(), random(), mail.sender.substr(mail.sender.find('@'))));
    head.Add(fmt::format("From: {} <{}>", Encode(mail.senderName), mail.sender));
    head.Add(fmt::format("To: <{}>", mail.receiver));
    head.Add("Subject: " + Encode(mail.subject));
    receivers.Add(fmt::format("<{}>", mail.receiver));

    const auto addPart = [&](const std::string& content, const std::string& type) {
        curl_mimepart* part = curl_mime_addpart(parts.get());
        curl_mime_data(part, content.data(), content.size());
        curl_mime_type(part, type.c_str());
        // Carries binary content and lines of any length through servers that accept only short
        // lines of text.
        curl_mime_encoder(part, "base64");
        return part;
    };
    addPart(mail.text, "text/plain; charset=utf-8");
    for (const Mail::Attachment& attachment : mail.attachments)
        curl_mime_filename(addPart(attachment.content, attachment.type), attachment.name.c_str());

    char reason[CURL_ERROR_SIZE] = "";
    // The arguments are variadic, so numbers must really be of type long. curl copies the strings,
    // but the lists, the parts and the error buffer are used in place and must last until the
    // transfer ends.
    const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(curl.get(), option, value); };
    set(CURLOPT_URL, fmt::format("smtp://{}:{}", server.host, server.port).c_str());
    set(CURLOPT_PROTOCOLS_STR, "smtp");
    set(CURLOPT_USE_SSL, long(CURLUSESSL_ALL));
    if (!server.certificates.empty())
        set(CURLOPT_CAINFO, server.certificates.c_str());
    // Without a user name no login is tried. With one, CURLUSESSL_ALL makes the transfer fail
    // before the login if there is no encryption.
    if (!server.user.empty()) {
        set(CURLOPT_USERNAME, server.user.c_str());
        set(CURLOPT_PASSWORD, server.password.c_str());
    }
    set(CURLOPT_MAIL_FROM, fmt::format("<{}>", mail.sender).c_str());
    set(CURLOPT_MAIL_RCPT, receivers.first);
    set(CURLOPT_HTTPHEADER, head.first);
    set(CURLOPT_MIMEPOST, parts.get());
    set(CURLOPT_TIMEOUT_MS, long(server.timeout * 1000));
    set(CURLOPT_SERVER_RESPONSE_TIMEOUT, std::max(1L, long(server.timeout)));
    set(CURLOPT_FORBID_REUSE, 1L);  // or it takes leave of a server that may be silent by now
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // who quits doesn't wait for a name server that is silent
    set(CURLOPT_ERRORBUFFER, static_cast<char*>(reason));
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFODATA, &calledOff);
    set(
        CURLOPT_XFERINFOFUNCTION, +[](void* data, curl_off_t, curl_off_t, curl_off_t, curl_off_t) -> int {
            // Anything but 0 makes curl break off the transfer.
            return *static_cast<const std::atomic<bool>*>(data);
        });
    const CURLcode result = curl_easy_perform(curl.get());
    // The buffer has more detail than the code, but may stay empty.
    if (result != CURLE_OK)
        throw std::runtime_error(fmt::format("Can't send the mail: {}", *reason ? reason : curl_easy_strerror(result)));
}

/// Calls the delivery off and waits for its thread if nobody wants the answer any more.
struct Delivery {
    std::atomic<bool> calledOff = false;
    // Must come after the flag. The destructor sets the flag first, then this member goes, and a
    // future from std::async waits for its thread, which still reads the flag.
    std::future<void> done;
    ~Delivery() { calledOff = true; }
};

}  // namespace

Task<void> SendMail(MailServer server, Mail mail)
{
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);  // before there is a second thread
    if (ready != CURLE_OK)
        throw std::runtime_error("Can't send any mail");
    Delivery delivery;
    delivery.done = std::async(std::launch::async, [&] { Deliver(server, mail, delivery.calledOff); });
    // A wait of 0 seconds only looks and doesn't block the frame.
    while (delivery.done.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        co_await NextFrame();
    // Throws here what Deliver threw on its thread.
    delivery.done.get();
}

}  // namespace engine
