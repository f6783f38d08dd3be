using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tollaven.Tests;

/// <summary>The whole internet, on this machine: a listener that answers every request with one status, or hangs up.</summary>
public sealed class Lighthouse : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public Lighthouse()
    {
        listener.Start();
        Address = $"http://{listener.LocalEndpoint}";
        _ = Task.Run(Serve);
    }

    public string Address { get; }
    /// <summary>Null: it hangs up without a word.</summary>
    public int? Status { get; set; } = 204;
    /// <summary>The head of each request that came.</summary>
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
