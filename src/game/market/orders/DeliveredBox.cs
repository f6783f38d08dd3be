namespace Tollaven;

/// <summary>A box that was delivered, and lies where the player left it.</summary>
public abstract class DeliveredBox(OrderItemData data) : SaveableObject
{
    public readonly OrderItemData data = data;

    protected override SaveLoad saveLoad => The.Station.boxSaveLoad;
    public override int IndexInList => Array.IndexOf(Catalogue.Items, data);

    /// <summary>A closed box with all that was ordered; null for what comes without one.</summary>
    public static DeliveredBox? Make(OrderItemData data) => data.itemType != DeliveryItemType.ItemTypes.None ? ProductBox.Make(data) : null;
}

/// <summary>Remembers where the boxes lie.</summary>
public sealed class BoxSaveLoad() : SaveLoad("Boxes")
{
    protected override SaveableObject? Make(int index) =>
        Catalogue.Items.ElementAtOrDefault(index) is { } data ? DeliveredBox.Make(data) : null;
}
