// Takes one mail as a real server would, and prints it. Arguments: certificate, key, "plain" for one that can't encrypt,
// "closed" for one that knows nobody or "silent" for one that says nothing more once it has the text, and a port. The first line printed is the port.
const fs = require("fs");
const net = require("net");
const tls = require("tls");

const [certificate, key, mode, port] = process.argv.slice(2);

function serve(socket, encrypted) {
    let text = "", data = false, asked = false;
    const say = line => socket.write(line + "\r\n");
    socket.on("error", () => process.exit());
    socket.on("close", () => process.exit());
    const read = chunk => {
        text += chunk;
        for (let end; (end = text.indexOf("\r\n")) >= 0;) {
            const line = text.slice(0, end);
            text = text.slice(end + 2);
            if (data) {
                if (line === ".") {
                    data = false;
                    if (mode === "silent")
                        return socket.removeAllListeners("data");
                    say("250 Taken");
                } else {
                    console.log(line);
                }
                continue;
            }
            if (asked) {
                asked = false;
                say(Buffer.from(line, "base64").toString() === "\0dog@example.com\0bone" && mode !== "closed"
                    ? "235 Welcome" : "535 Who are you?");
                continue;
            }
            const word = line.split(" ")[0].toUpperCase();
            if (word === "EHLO") {
                socket.write("250-localhost\r\n");
                say(encrypted ? "250 AUTH PLAIN" : mode === "plain" ? "250 AUTH PLAIN" : "250 STARTTLS");
            } else if (word === "STARTTLS") {
                say("220 Go on");
                socket.off("data", read);
                const secure = new tls.TLSSocket(socket, {
                    isServer: true, cert: fs.readFileSync(certificate), key: fs.readFileSync(key)});
                return serve(secure, true);
            } else if (word === "AUTH") {
                asked = true;
                say("334 ");
            } else if (word === "DATA") {
                data = true;
                say("354 Go on");
            } else if (word === "QUIT") {
                say("221 Bye");
                socket.end();
            } else {
                console.log(line);
                say("250 Fine");
            }
        }
    };
    socket.on("data", read);
}

const server = net.createServer(socket => {
    server.close();
    socket.write("220 localhost\r\n");
    serve(socket, false);
});
server.listen(Number(port) || 0, "127.0.0.1", () => console.log(server.address().port));
setTimeout(() => process.exit(), 20000);
