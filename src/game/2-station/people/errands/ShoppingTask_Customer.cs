using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A shopper comes into the market and fills a basket.</summary>
public sealed class ShoppingTask_Customer(CustomerAI customer, Vector3 entrance,
    ServicePointManager register, List<DeliveryItemType> wanted) : FetchingTask(customer, wanted)
{
    public override IEnumerator<Wait> Run()
    {
        yield return Wait.For(customer.WalkTo(entrance, 0.6f));
        SoundManager.PlayMarketEntranceBell(entrance);
        yield return Wait.For(Fetch());
        Next = customer.goods.Count > 0 ? new PaymentTask_Customer(customer, register) : new LeaveMarketTask_Customer(customer);
    }

    protected override void SaveBaskets() => ServicePointSaveLoad.Save();
}
