/*
 * Plays queued HTTP answers to whoever connects on the loopback address. The constructor starts
 * listening and gives the accept loop a background thread; that loop starts one thread per
 * connection, which reads the request head, records it in Requests and then takes the next answer.
 * Says, HangsUp and Waits fill the queue and return the server, so that calls can be chained.
 * Queue an answer before the request that needs it: a connection that finds the queue empty is
 * closed without a reply.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Ostrel.Zelkor.Tests;

/// <summary>
/// A web server on this machine that does what it is told, however wrong: each connection takes the next answer. It has
/// threads of its own, so that it answers in time however busy the other tests are.
/// </summary>
internal sealed class SmallServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port, so several servers can run at once; Address reads
    /// the port that was picked.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentQueue<Action<NetworkStream>> answers = new();

    public SmallServer()
    {
        listener.Start();
        Start(Serve);
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";
    public ConcurrentQueue<string> Requests { get; } = new();

    /// <summary>
    /// The header can lie about the body: three bytes with claims 10 send "Content-Length: 10",
    /// then three bytes and the end of the connection.
    /// </summary>
    public SmallServer Says(byte[] body, int status = 200, long? claims = null, int after = 0)
    {
        answers.Enqueue(stream =>
        {
            Thread.Sleep(after);
            stream.Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {status} Said\r\nContent-Length: {claims ?? body.Length}\r\nConnection: close\r\n\r\n"));
            stream.Write(body);
        });
        return this;
    }

    /// <param name="after">Milliseconds.</param>
    public SmallServer Says(string body, int status = 200, long? claims = null, int after = 0) => Says(Encoding.UTF8.GetBytes(body), status, claims, after);

    public SmallServer HangsUp()
    {
        answers.Enqueue(static _ => { });
        return this;
    }

    public SmallServer Waits(int milliseconds)
    {
        answers.Enqueue(_ => Thread.Sleep(milliseconds));
        return this;
    }

    /// <summary>
    /// Stopping the listener makes the waiting accept throw, which ends Serve; connections already
    /// accepted run to their end.
    /// </summary>
    public void Dispose() => listener.Stop();

    private static void Start(Action work) => new Thread(() => work()) { IsBackground = true }.Start();

    private void Serve()
    {
        try
        {
            while (true)
            {
                var client = listener.AcceptTcpClient();
                Start(() => Answer(client));
            }
        }
        catch (Exception problem) when (problem is SocketException or ObjectDisposedException or InvalidOperationException) { }
    }

    private void Answer(TcpClient client)
    {
        using var _ = client;
        try
        {
            var stream = client.GetStream();
            var request = new StringBuilder();
            var buffer = new byte[4096];
            // The head may come in pieces, so reading goes on until the blank line. A request body
            // is not waited for.
            while (!request.ToString().Contains("\r\n\r\n"))
            {
                var read = stream.Read(buffer);
                // A client that leaves before its head is complete is not recorded and uses up no
                // answer.
                if (read == 0) return;
                request.Append(Encoding.ASCII.GetString(buffer, 0, read));
            }
            Requests.Enqueue(request.ToString());
            if (answers.TryDequeue(out var answer)) answer(stream);
        }
        catch (IOException) { }
    }
}
