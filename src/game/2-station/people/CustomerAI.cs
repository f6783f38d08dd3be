using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>A customer: their task, where they are going, and what they face there. Without a task, they do nothing.</summary>
public sealed class CustomerAI(int look) : Component
{
    const float TurnSpeed = 6;
    const float EyeHeight = 1.9f;
    const double Patience = 8; // seconds at an empty counter

    double waitsSince;

    /// <summary>An index into <see cref="Townspeople.Looks"/>.</summary>
    public readonly int look = look;
    public CustomerMovement movement { get; private set; } = null!;
    public CustomerAnimation animation { get; private set; } = null!;

    public CustomerTask? task { get; private set; }
    /// <summary>True if the customer still has something to do at the station. False once they are leaving.</summary>
    public bool AwaitsService => task is { IsLeaving: false };

    public Vector3 targetPosition;
    /// <summary>What the customer faces after arriving. If null, they keep their direction.</summary>
    public Node? lookPoint;

    public ShoppingBasket? basket;
    public ShoppingBag? bag;
    /// <summary>What the customer took off the shelves, at the prices of that moment, even if it is on the counter or in the bag.</summary>
    public readonly List<Goods> goods = [];
    /// <summary>In cents.</summary>
    public int bill => goods.Sum(each => each.cents);
    public bool hasPaid;

    /// <summary>Makes a customer who can open the market's door. They do nothing before <see cref="Begin"/>.</summary>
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

    /// <summary>Starts the first task. The others follow, and the customer is removed after the last one.</summary>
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

    /// <summary>Gives the customer a basket that contains the goods they already have.</summary>
    public void TakeBasket()
    {
        basket = ShoppingBasket.Take(Node);
        animation.CarryBasket(basket.Node);
        foreach (var (product, _) in goods)
            basket.Lay(product, 0);
    }

    /// <summary>Removes the basket once its goods are on the counter.</summary>
    public void PutBasketAway()
    {
        animation.NoCarrying();
        basket?.Node.ScaleTo(new(0.01f), 0.2).Then(basket.GiveBack);
        basket = null;
    }

    /// <summary>Removes the customer at once, even in the middle of a task.</summary>
    public void Close()
    {
        basket?.GiveBack();
        bag?.GiveBack();
        (basket, bag) = (null, null);
        Node.Destroy();
    }

    /// <summary>Walks until the customer is this near to the place, somebody else is standing there, or they can't get there.</summary>
    public IEnumerator<Wait> WalkTo(Vector3 place, float near)
    {
        (targetPosition, lookPoint) = (place, null);
        movement.GoToPosition(place);
        yield return Wait.Until(() => movement.HasReachedPosition(place, near) || movement.IsHeldUpAtGoal || movement.IsLost);
    }

    /// <summary>True if the customer is in their place, or next to the player who stays there, and faces the right way.</summary>
    public bool IsSettled => (movement.Walker.HasArrived && movement.HasReachedPosition(targetPosition, 0.5f) || IsNextToPlayer)
        && (lookPoint.Alive() is not { } ahead || movement.IsFacing(ahead.WorldPosition));

    /// <summary>True if the player has been standing in the customer's place for a while.</summary>
    bool IsNextToPlayer => movement.Walker is { IsGoalHeld: true, Stuck: > 1 } && movement.HasReachedPosition(targetPosition, 1);

    protected override void Update()
    {
        if (task == null)
            return;
        movement.GoToPosition(targetPosition);
        animation.LooksAt = lookPoint.Alive() is { } seen ? seen.WorldPosition + new Vector3(0, EyeHeight, 0) : null;
        if ((movement.Walker.HasArrived || IsNextToPlayer) && lookPoint.Alive() is { } ahead)
            movement.RotateToPosition(ahead.WorldPosition, TurnSpeed);
        ShowMood();
    }

    void ShowMood()
    {
        if (task!.IsLeaving || task.Counter is not { IsEmpty: true } || !movement.Walker.HasArrived)
            waitsSince = Clock.Now;
        animation.IsImpatient = Clock.Now > waitsSince + Patience;
    }

    // When the game closes, the customer stays in the saved queue with their goods, and is back at the next start.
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

/// <summary>A product that a customer took, and the price that they pay for it.</summary>
public readonly record struct Goods(DeliveryItemType product, int cents);
