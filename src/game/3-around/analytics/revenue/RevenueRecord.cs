namespace Tollaven;

/// <summary>A paid advert or a purchase that not all services have received yet. Saved games contain these property names.</summary>
public sealed record RevenueRecord
{
    public string Id { get; set; } = "";
    public string Product { get; set; } = "";
    public string ItemType { get; set; } = "";
    public string Transaction { get; set; } = "";
    public string Currency { get; set; } = "";
    /// <summary>The exact price of all pieces together.</summary>
    public string Price { get; set; } = "";
    public string Receipt { get; set; } = "";
    public string Format { get; set; } = "";
    public string Network { get; set; } = "";
    public string Unit { get; set; } = "";
    public string Placement { get; set; } = "";
    public string Creative { get; set; } = "";
    public string Country { get; set; } = "";
    public string Timestamp { get; set; } = "";
    public double Value { get; set; }
    public int Quantity { get; set; }
    public int EventAnalyticsCents { get; set; }
    /// <summary>The interval between interstitials at the time of the sale or advert, in seconds.</summary>
    public float Frequency { get; set; }
    public bool Purchase { get; set; }
    public bool EventAnalyticsDone { get; set; }
    public bool CloudAnalyticsDone { get; set; }
}
