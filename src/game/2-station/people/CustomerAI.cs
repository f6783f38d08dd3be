using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A customer: what he is about, where he heads and what he then faces. Without a task he does nothing by himself.</summary>
public sealed class CustomerAI(int look) : Component
{
    const float TurnSpeed = 6;
    const float EyeHeight = 1.9f;
    const double Patience = 8; // seconds before an empty counter

    double contentAt;

    /// <summary>His place in the list of townspeople.</summary>
    public readonly int look = look;
    public CustomerMovement movement { get; private set; } = null!;
    public CustomerAnimation animation { get; private set; } = null!;

    public CustomerTask? task { get; private set; }
    /// <summary>Has business at the station. Whoever only leaves keeps nobody waiting.</summary>
    public bool AwaitsService => task is { IsLeaving: false };

    public Vector3 targetPosition;
    /// <summary>What he faces once he is there; null leaves him as he stands.</summary>
    public Node? lookPoint;

    public ShoppingBasket? basket;
    public ShoppingBag? bag;
    /// <summary>What he took off the shelves, at the prices of that moment. It stays his until he is gone, wherever it lies.</summary>
    public readonly List<Goods> goods = [];
    /// <summary>In cents.</summary>
    public int bill => goods.Sum(each => each.cents);
    public bool hasPaid;

    /// <summary>Stands on its node and opens the market's door.</summary>
    public static CustomerAI Make(int look, float speed)
    {
        var person = Townspeople.Make(look, speed);
        Townspeople.LetIn(person);
        var customer = person.Add(new CustomerAI(look)
        {
            movement = person.Get<CustomerMovement>()!,
            animation = person.Get<CustomerAnimation>()!,
        });
        person.Add(new WaitingCustomer(customer));
        person.Add(new TrafficSense(customer.movement.Walker));
        return customer;
    }

    /// <summary>Sets to work, one task after the other, and is gone after the last.</summary>
    public void Begin(CustomerTask first)
    {
        task = first;
        targetPosition = Node.WorldPosition;
        Run(Live());
    }

    IEnumerator<Wait> Live()
    {
        while (task is { } now)
        {
            yield return Wait.For(now.Run());
            task = now.Next;
        }
        Close();
    }

    /// <summary>Takes a basket, with what he has already in it.</summary>
    public void TakeBasket()
    {
        basket = ShoppingBasket.Take(Node);
        animation.CarryBasket(basket.Node);
        foreach (var (product, _) in goods)
            basket.Lay(product, 0);
    }

    /// <summary>The basket's goods are on the counter, and it is in the way.</summary>
    public void PutBasketAway()
    {
        animation.NoCarrying();
        basket?.Node.ScaleTo(new(0.01f), 0.2).Then(basket.GiveBack);
        basket = null;
    }

    /// <summary>The customer is gone, whatever he was about.</summary>
    public void Close()
    {
        basket?.GiveBack();
        bag?.GiveBack();
        (basket, bag) = (null, null);
        Node.Destroy();
    }

    /// <summary>Walks there. Afterwards he is as near as that, or before somebody who stands there, or lost.</summary>
    public IEnumerator<Wait> WalkTo(Vector3 place, float near)
    {
        (targetPosition, lookPoint) = (place, null);
        movement.GoToPosition(place);
        yield return Wait.Until(() => movement.HasReachedPosition(place, near) || movement.IsHeldUpAtGoal || movement.IsLost);
    }

    /// <summary>Stands on his place and faces what he should.</summary>
    public bool IsSettled => movement.Walker.HasArrived && movement.HasReachedPosition(targetPosition, 0.5f)
        && (lookPoint.Alive() is not { } ahead || movement.IsFacing(ahead.WorldPosition));

    protected override void Update()
    {
        if (task == null)
            return;
        movement.GoToPosition(targetPosition);
        animation.LooksAt = lookPoint.Alive() is { } seen ? seen.WorldPosition + new Vector3(0, EyeHeight, 0) : null;
        if (movement.Walker.HasArrived && lookPoint.Alive() is { } ahead)
            movement.RotateToPosition(ahead.WorldPosition, TurnSpeed);
        ShowMood();
    }

    void ShowMood()
    {
        if (task!.IsLeaving || task.Counter is not { IsEmpty: true } || !movement.Walker.HasArrived)
            contentAt = Clock.Now;
        animation.IsImpatient = Clock.Now > contentAt + Patience;
    }

    // When the game closes he keeps his place and his goods: the saved line brings him back.
    protected override void Destroyed()
    {
        if (Scene.IsClosing || App.IsQuitting)
            return;
        var last = task;
        task = null;
        last?.Stopped();
        if (The.Customers.marketCustomers.Remove(this) && !hasPaid && goods.Count > 0)
            ServicePointSaveLoad.Save();
    }
}

/// <summary>A product, and what it costs the one who took it.</summary>
public readonly record struct Goods(DeliveryItemType product, int cents);
