/*
 * Plays the part of a store by turning an accepted dialog into a receipt, kept in a list and saved
 * as JSON under one key. Purchases.Update finds the receipt in Unconfirmed, hands over the goods
 * and then calls Confirm, which removes it. A receipt that was never confirmed is loaded again by
 * the next constructor.
 */
using System.Globalization;
using System.Text.Json;

namespace Tollaven;

/// <summary>A store that takes no money. It tells the player so before it writes a receipt.</summary>
public sealed class SandboxStore : IStoreService
{
    const string Key = "IAP.Sandbox.Unconfirmed";

    readonly List<Receipt> unconfirmed = [];

    public SandboxStore()
    {
        var text = Game.Store.Get(Key, "[]");
        // Null entries are dropped. Text that can't be read is set aside and the list starts
        // empty.
        if (SavedJson.Read<Receipt?[]>(text, SavedJson.Complete) is { } receipts)
            unconfirmed.AddRange(receipts.OfType<Receipt>());
        else
            SavedJson.KeepDamaged(Key, text, "receipts");
    }

    public string Name => "Sandbox";
    public string Currency => "USD";
    public bool Renews => false;
    public IReadOnlyList<Receipt> Unconfirmed => unconfirmed;

    /// <summary>
    /// An unknown product costs 0, which Purchases.CanSell takes as not for sale.
    /// </summary>
    public decimal PriceAmount(string productId) => StationProductCatalog.Find(productId)?.Usd ?? VipPlan.Find(productId)?.Usd ?? 0;

    public string Price(string productId) =>
        PriceAmount(productId) is > 0 and var usd ? "$" + usd.ToString("0.00", CultureInfo.InvariantCulture) : "";

    public void Purchase(string productId, Action<string?> ended)
    {
        var paid = false;
        var dialog = Game.Lasting.Add(new SandboxDialog(productId, take: () =>
        {
            var end = VipPlan.Find(productId)?.EndAfter(Game.App.Calendar.Utc) ?? default;
            // The new id gives each receipt its own marker in StationProductCatalog.Grant, so the
            // same pack can be bought again.
            unconfirmed.Add(new(productId, Guid.NewGuid().ToString("N")) { EndUtc = end });
            Write();
            paid = true;
        }));
        // Runs whether the player took the product or not; paid tells the two apart.
        dialog.Closed.Add(() =>
        {
            dialog.Destroy();
            ended(paid ? null : Purchases.Cancelled);
        });
        dialog.Open();
    }

    public void Confirm(Receipt receipt)
    {
        unconfirmed.Remove(receipt);
        Write();
    }

    void Write()
    {
        Game.Store.Set(Key, JsonSerializer.Serialize(unconfirmed));
        StationPreferenceBatch.Save();
    }
}
