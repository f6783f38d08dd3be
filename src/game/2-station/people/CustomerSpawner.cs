using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sends a shopper into the market every now and then, as long as there is something to buy.</summary>
public sealed class CustomerSpawner(Vector3[] streets, Vector3 entrance, Vector3 tutorialPoint, ServicePointManager register)
    : Singleton<CustomerSpawner>
{
    const double SpawnInterval = 28, FirstAfter = 2; // seconds
    const int Most = 8; // customers at a time
    const float WalkSpeed = 2.3f;
    const float LessonSpeedFactor = 1.6f;

    /// <summary>While held, shoppers start near the market, walk faster and buy less, so that a lesson doesn't take long.</summary>
    public static readonly Holds LessonRuns = Game.Holds();
    /// <summary>While held, no new shoppers come. A hold can depend on the number of <see cref="Unpaid"/> ones.</summary>
    public static readonly Holds<int> Held = Game.Holds<int>();

    double next;

    /// <summary>All shoppers of the market, including those who are leaving.</summary>
    public readonly List<CustomerAI> marketCustomers = [];

    /// <summary>The number of shoppers who haven't paid yet.</summary>
    public int Unpaid => marketCustomers.Count(static customer => customer.AwaitsService && !customer.hasPaid);
    Chance Chance => App.Random("customers");

    protected override void Enabled() => DayNightCycle.dayStarted.Add(SendHome);
    protected override void Disabled() => DayNightCycle.dayStarted.Remove(SendHome);

    /// <summary>Removes the shoppers who are on their way out. The screen is dark at this moment, so the player doesn't see it.</summary>
    void SendHome()
    {
        foreach (var customer in marketCustomers.FindAll(customer => !customer.AwaitsService))
            customer.Close();
    }

    protected override void Update()
    {
        if (!The.Day.IsRunning)
            next = Clock.Now + FirstAfter;
        if (Clock.Now < next)
            return;
        next += SpawnInterval;
        if (MaySpawn)
            SpawnShopper(LessonRuns.Any ? tutorialPoint : PlaceOutOfSight());
    }

    bool MaySpawn => The.Day.HasTimeFor(DayNightCycle.LastCustomersBefore) && marketCustomers.Count < Most && !Held.On(Unpaid)
        && The.Shops.IsHaveProduct();

    /// <summary>Sends another shopper, who starts near the market, if one may come now.</summary>
    public void SpawnOnboardingCustomer()
    {
        if (MaySpawn)
            SpawnShopper(tutorialPoint);
    }

    /// <summary>Sends a shopper. Their products are reserved at once, so that they don't come for nothing.</summary>
    public void SpawnShopper(Vector3 place)
    {
        // In the lesson, one box of chips has to be enough for three shoppers.
        var wanted = The.Shops.GetProducts(Chance.Whole(1, LessonRuns.Any ? 3 : 6));
        var customer = Make(Townspeople.AnyLook(Chance), place, entrance);
        customer.Begin(new ShoppingTask_Customer(customer, entrance, register, wanted));
    }

    /// <summary>Puts a saved shopper with their goods back into the queue at the register.</summary>
    public void BringBack(int look, List<Goods> goods, Vector3 place)
    {
        var customer = Make(look, place, register.Node.WorldPosition);
        customer.goods.AddRange(goods);
        customer.TakeBasket();
        customer.Begin(new PaymentTask_Customer(customer, register));
    }

    /// <summary>Adds a car's driver, who goes to pay. Drivers aren't saved with the shoppers, because their car brings them back.</summary>
    public void SpawnCustomerWithIndexForGas(Vector3 position, Car car, int index)
    {
        var driver = car.driver = CustomerAI.Make(index, WalkSpeed);
        driver.Node.At(position, (car.lastPump!.counter.Node.WorldPosition - position).Yaw());
        Scene.Add(driver.Node);
        driver.Begin(new GasPaymentTask_Customer(driver, car));
    }

    CustomerAI Make(int look, Vector3 place, Vector3 ahead)
    {
        var customer = CustomerAI.Make(look, WalkSpeed * Chance.Between(0.9f, 1.1f) * (LessonRuns.Any ? LessonSpeedFactor : 1));
        customer.Node.At(place, (ahead - place).Yaw());
        marketCustomers.Add(customer);
        Scene.Add(customer.Node);
        return customer;
    }

    /// <summary>Picks a place where the player can't see a shopper appear. If there is none, the one furthest away.</summary>
    Vector3 PlaceOutOfSight()
    {
        var hidden = Array.FindAll(streets, place => !Townspeople.IsInSight(place));
        return hidden.Length > 0 ? Chance.Pick(hidden) : streets.MaxBy(place => Vector3.Distance(place, App.Look.Camera.Place));
    }

    /// <summary>Picks a place to which a leaving shopper can walk off.</summary>
    public Vector3 WayOut(Vector3 from) => Chance.Pick(Array.FindAll(streets, place => Geometry.FlatDistance(place, from) > 2));
}
