using Tollaven.Engine;

namespace Tollaven;

/// <summary>What customers hold out at the register. One pays at a time, so there is one of each.</summary>
public sealed class CustomerComponents : Singleton<CustomerComponents>
{
    public Node card { get; private set; } = null!;
    public Node cash { get; private set; } = null!;

    protected override void Created()
    {
        base.Created();
        card = Keep("bank_card");
        cash = Keep("bank_note");
    }

    Node Keep(string model)
    {
        var thing = App.Assets.Model(model).Make();
        thing.Active = false;
        return Node.Add(thing);
    }
}
