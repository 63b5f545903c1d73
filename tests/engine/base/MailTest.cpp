/*
 * Sends a mail to a server that the test itself opens and checks what arrived there or why it
 * didn't. `Send` opens the box, starts `SendMail` and runs frames of a `World` until the task is
 * done, then keeps the letter in `received` and returns the error text. The tests change the
 * fixture's `server` or `mail` before calling it. The last one drops the world in the middle of
 * sending and measures how long that takes.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/base/Mail.h"
#include "engine/objects/World.h"
#include "support/MailBox.h"

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace {

class MailTest : public testing::Test {
protected:
    /// Why it was not taken; empty if it was. `received` is all that the server got to know.
    std::string Send(const char* mode = "open")
    {
        // The port is cleared before each opening and read back afterwards, because the box tells
        // only then where it listens.
        server.port = box.account.port = 0;
        if (!box.Open(mode))
            return "no server";
        server.port = box.account.port;
        World world;
        const Task<void> sending = SendMail(server, mail);
        EXPECT_FALSE(sending.IsDone());
        // The sleep gives the server real time to answer between two frames.
        while (!sending.IsDone()) {
            world.Frame(0.01);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // Taken before `Result` can throw, so that a test can also see what arrived from a mail
        // that failed.
        received = box.TakeLetter();
        try {
            sending.Result();
        } catch (const std::exception& error) {
            return error.what();
        }
        return {};
    }

    MailBox box;
    // A copy, so a test can spoil the login without changing what the box expects. It is built
    // from `box`, which therefore has to be declared first.
    MailServer server = box.account;
    // Name and subject try to add a header through a line break, and the lone dot would end an
    // SMTP message early. The length 3 keeps the attachment's leading zero byte.
    Mail mail{"dog@example.com",  "Wuff\r\nBcc: cat@example.com",
              "vet@example.com",  "Größe\r\nBcc: cat@example.com",
              "A lone dot:\n.\n", {{"paw.bin", "application/octet-stream", std::string("\0\1\2", 3)}}};
    std::string received;
};

}  // namespace

TEST_F(MailTest, ArrivesWithAllThatIsAttached)
{
    EXPECT_EQ(Send(), "");
    EXPECT_THAT(received, HasSubstr("MAIL FROM:<dog@example.com>"));
    EXPECT_THAT(received, HasSubstr("RCPT TO:<vet@example.com>"));
    // The subject is expected as a single encoded word, in which a line break can't begin a new
    // header.
    EXPECT_THAT(received, HasSubstr("Subject: =?UTF-8?B?R3LDtsOfZQ0KQmNjOiBjYXRAZXhhbXBsZS5jb20=?="));
    EXPECT_THAT(received, HasSubstr("QSBsb25lIGRvdDoKLgo="));
    EXPECT_THAT(received, HasSubstr("filename=\"paw.bin\""));
    EXPECT_THAT(received, HasSubstr("AAEC"));
    EXPECT_THAT(received, Not(HasSubstr("Bcc")));
}

TEST_F(MailTest, TellsWhyItWasNotTaken)
{
    server.password = "stick";
    EXPECT_THAT(Send(), HasSubstr("Can't send the mail"));
    server.password = "bone";

    EXPECT_THAT(Send("plain"), HasSubstr("Can't send the mail"));  // never without encryption
    EXPECT_EQ(received, "");

    server.certificates = "";
    EXPECT_THAT(Send(), HasSubstr("Can't send the mail"));  // anybody could call himself by that name
    EXPECT_EQ(received, "");

    mail.receiver = "vet@example.com>\r\nRCPT TO:<cat@example.com";
    // `Send` would overwrite the port, so this mail is sent by hand.
    server.port = 1;
    World world;
    const Task<void> sending = SendMail(server, mail);
    while (!sending.IsDone())
        world.Frame(0.01);
    EXPECT_THROW(sending.Result(), std::runtime_error);
}

TEST_F(MailTest, IsCalledOffWithTheWorld)
{
    ASSERT_TRUE(box.Open("silent"));
    server.port = box.account.port;
    for (const char* host : {"localhost", "192.0.2.1"}) {  // nobody answers at the second one
        const auto start = std::chrono::steady_clock::now();
        {
            World world;
            server.host = host;
            // The task is dropped; only the end of the world, at the closing brace, calls the
            // sending off. Of the five seconds allowed, one goes to the sleep.
            SendMail(server, mail);
            world.Frame(0.01);
            std::this_thread::sleep_for(std::chrono::seconds(1));  // the first one has the text by now
        }
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5)) << host;
    }
}
