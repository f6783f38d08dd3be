using System.Net.NetworkInformation;

namespace Tollaven;

/// <summary>Checks the connection by requesting small pages from the hosts in the shipping settings.</summary>
public sealed class WebProbes(string hosts) : IConnectivity
{
    static readonly string[] paths = ["/generate_204", "/generate_204", "/hotspot-detect.html"];
    static readonly TimeSpan probeTimeout = TimeSpan.FromSeconds(5);

    readonly Uri[] probes = Addresses(hosts) ?? [];
    HttpClient? client;
    bool listens;
    // The system reports changes on another thread.
    volatile bool available = true;
    volatile int changes;

    public int Pages => probes.Length;
    public int Network => changes;

    public bool HasNetwork
    {
        get
        {
            if (!listens && !IsLocal)
                Listen();
            return available;
        }
    }

    /// <summary>Hosts on this machine need neither a network nor a proxy.</summary>
    bool IsLocal => Array.TrueForAll(probes, probe => probe.IsLoopback);

    /// <summary>
    /// Returns the page to request from each host. Null if the list is not valid, or has more than three hosts. Plain http is only allowed
    /// for this machine.
    /// </summary>
    public static Uri[]? Addresses(string hosts)
    {
        List<Uri> pages = [];
        foreach (var host in hosts.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries))
        {
            if (pages.Count == paths.Length || !Uri.TryCreate(host.Contains("://") ? host : "https://" + host, UriKind.Absolute, out var at)
                || at is not ({ Scheme: "https" } or { Scheme: "http", IsLoopback: true }))
                return null;
            pages.Add(new(at, paths[pages.Count]));
        }
        return [.. pages];
    }

    public async Task<bool> Answers(int page, CancellationToken abort)
    {
        client ??= new(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false, UseProxy = !IsLocal })
        { Timeout = probeTimeout };
        using var request = new HttpRequestMessage(HttpMethod.Get, probes[page]) { Headers = { CacheControl = new() { NoCache = true } } };
        try
        {
            // The whole request runs on another thread, because looking for a proxy can take longer than a frame.
            using var answer = await Task.Run(() => client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, abort), abort);
            return true;
        }
        catch (Exception problem) when (problem is HttpRequestException or OperationCanceledException or ObjectDisposedException)
        {
            return false;
        }
    }

    public void Dispose()
    {
        client?.Dispose();
        if (listens)
            NetworkChange.NetworkAddressChanged -= Look;
    }

    void Listen()
    {
        listens = true;
        try
        {
            NetworkChange.NetworkAddressChanged += Look;
            Look(this, EventArgs.Empty);
        }
        catch (NetworkInformationException problem)
        {
            Game.Log.Warning($"[Connection] the system can't report its networks, so only the pages are checked: {problem.Message}");
        }
    }

    void Look(object? sender, EventArgs news)
    {
        try
        {
            available = NetworkInterface.GetIsNetworkAvailable();
        }
        catch (NetworkInformationException)
        {
            available = true; // unknown, so only the requests can tell
        }
        changes++;
    }
}
