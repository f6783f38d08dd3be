using System.Globalization;
using Tollaven.Engine;

namespace Tollaven.Play;

/// <summary>What a script can ask for by name.</summary>
public static class Facts
{
    static readonly Dictionary<string, Func<Visitor, object>> facts = new(StringComparer.OrdinalIgnoreCase)
    {
        ["ready"] = visitor => BootGame.StationReady && !BootGame.PreparingStation,
        ["state"] = visitor => visitor.Player.playerScript.state,
        ["place"] = visitor => visitor.Player.player.WorldPosition,
        ["yaw"] = visitor => visitor.Player.player.WorldRotation.Yaw(),
        ["window"] = visitor => string.Join(' ', OnboardingModalScope.OpenViews),
        ["target"] = visitor => visitor.Player.rayController.interactableObjectLooking.Alive()?.Node.Name ?? "",
        ["hands"] = visitor => visitor.Player.playersCurrentProductBoxInHand is { } box ? $"{box.items.Count} {box.data.itemName}" : "",
        ["stock"] = _ => string.Join(", ", ActiveSet<Cabinet>.Snapshot([]).SelectMany(cabinet => cabinet.shelves)
            .Where(shelf => shelf.Count > 0).Select(shelf => $"{shelf.Count} {shelf.data!.itemName}")),
        ["boxes"] = _ => string.Join(", ", ActiveSet<ProductBox>.Snapshot([]).Select(box => $"{box.items.Count} {box.data.itemName}")),
        ["orders"] = _ => string.Join(", ", OrderComponents.Instance!.orderManager.orders.Select(order => order.itemName)),
        ["cart"] = _ => string.Join(", ", OrderComponents.Instance!.orderCartManager.orders.Select(order => $"{order.count} {order.data.itemName}")),
        ["prices"] = _ => string.Join(", ", Catalogue.Items.Where(item => item.unitSalePrice != item.marketPrice)
            .Select(item => $"{item.itemName} {StationCurrencyFormatter.Full(item.unitSalePrice)}")),
        ["people"] = _ => ActiveSet<FakeCustomer>.Count() + CustomerSpawner.Instance!.marketCustomers.Count,
        ["customers"] = _ => string.Join(", ", CustomerSpawner.Instance!.marketCustomers
            .Select(customer => $"{Townspeople.Looks[customer.look]} {customer.task?.GetType().Name.Split("Task")[0]} {customer.goods.Count}")),
        ["nozzle"] = _ => ActiveSet<Pump>.First(pump => pump.currentCar is { WantsFuel: true, fuelPlace.gasPomp: null })?.currentCar!.fuelPlace!.type.ToString() ?? "",
        ["drivers"] = _ => CarManager.Instance!.Cars.Count(car => car.driver != null),
        ["tanker"] = _ => FuelManager.Instance!.truck.GetTruckState,
        ["line"] = _ => The.Station.servicePoint.line.CustomerCount,
        ["cars"] = _ => CarManager.Instance!.Cars.Count,
        ["xp"] = _ => The.Stars.exp,
        ["clock"] = _ => The.Day.DebugClock,
        ["toast"] = _ => The.Toasts.Shown,
        ["cursor"] = visitor => visitor.App.Input.CapturesMouse ? "captured" : "free",
        ["jar"] = _ => Money.Dollars(The.Station.servicePoint.TipJar.Cents),
        ["served"] = _ => DayNightCycle.AllServiceDone,
        ["phase"] = _ => The.Day.dayPart,
        ["hold"] = _ => InteractButton.Instance!.Progress,
        ["texts"] = visitor => string.Join(" | ", visitor.Texts()),
        ["misprints"] = visitor => string.Join(" | ", visitor.Misprints()),
        ["time"] = visitor => visitor.App.Game.Now,
        ["frame"] = visitor => visitor.App.Frame,
        ["draws"] = visitor => visitor.App.Renderer?.Report[Pass.World].Draws ?? 0,
        ["triangles"] = visitor => visitor.App.Renderer?.Report[Pass.World].Triangles ?? 0,
        ["errors"] = visitor => string.Join('\n', visitor.App.Log.Errors),
    };

    // The debug panel's values have names already.
    static Facts()
    {
        foreach (var option in DebugOptions.All)
        {
            if (option.Value is { } value)
                facts.TryAdd(option.Name, _ => value() ?? "");
        }
    }

    public static IEnumerable<string> Names => facts.Keys.Order();

    public static string Read(Visitor visitor, string name) =>
        facts.TryGetValue(name, out var fact)
            ? Convert.ToString(fact(visitor), CultureInfo.InvariantCulture) ?? ""
            : throw Sight.Unknown(name, facts.Keys);

    /// <summary>"cash &gt;= 40", "text DAY 2", "toast Not enough cash", "window settings", "target Register", or a fact that is true.</summary>
    public static bool Holds(Visitor visitor, string condition)
    {
        var words = condition.Split(' ', 3, StringSplitOptions.RemoveEmptyEntries);
        if (words is [var name, "=" or "!=" or "<" or "<=" or ">" or ">=", var wanted])
            return Compare(Read(visitor, name), words[1], wanted.Trim('"'));
        var (kind, rest) = condition.Split(' ', 2) is [var first, var second] ? (first.ToLowerInvariant(), second.Trim().Trim('"')) : (condition, "");
        return kind switch
        {
            "text" => visitor.Texts().Any(text => text.Contains(rest, StringComparison.OrdinalIgnoreCase)),
            "toast" when rest != "" => Read(visitor, kind).Contains(rest, StringComparison.OrdinalIgnoreCase),
            "window" when rest != "" => OnboardingModalScope.OpenViews.Contains(rest),
            _ when rest != "" => Sight.Same(Read(visitor, kind), rest),
            _ => Read(visitor, kind) is not ("False" or "" or "0"),
        };
    }

    static bool Compare(string found, string how, string wanted)
    {
        var order = double.TryParse(found, CultureInfo.InvariantCulture, out var a) && double.TryParse(wanted, CultureInfo.InvariantCulture, out var b)
            ? Math.Abs(a - b) < 1e-4 ? 0 : a.CompareTo(b)
            : string.Compare(found, wanted, StringComparison.OrdinalIgnoreCase);
        return how switch
        {
            "=" => order == 0,
            "!=" => order != 0,
            "<" => order < 0,
            "<=" => order <= 0,
            ">" => order > 0,
            _ => order >= 0,
        };
    }
}
