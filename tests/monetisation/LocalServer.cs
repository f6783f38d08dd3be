using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tollaven.Tests;

/// <summary>A web server on this machine, which answers every request with the same status or closes the connection.</summary>
public sealed class LocalServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public LocalServer()
    {
        listener.Start();
        Address = $"http://{listener.LocalEndpoint}";
        _ = Task.Run(Serve);
    }

    public string Address { get; }
    /// <summary>Null to close the connection without an answer.</summary>
    public int? Status { get; set; } = 204;
    /// <summary>The first kilobyte of each request.</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    public void Dispose() => listener.Dispose();

    async Task Serve()
    {
        while (true)
        {
            using var caller = await listener.AcceptTcpClientAsync();
            var head = new byte[1024];
            var length = await caller.GetStream().ReadAsync(head);
            Requests.Enqueue(Encoding.ASCII.GetString(head, 0, length));
            if (Status is { } status)
                await caller.GetStream().WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status} So\r\nConnection: close\r\n\r\n"));
        }
    }
}
