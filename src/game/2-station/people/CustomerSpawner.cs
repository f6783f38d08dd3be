using System.Numerics;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Sends shoppers into the market, one every now and then, as long as there is something to buy.</summary>
public sealed class CustomerSpawner(Vector3[] streets, Vector3 entrance, Vector3 tutorialPoint, ServicePointManager register)
    : Singleton<CustomerSpawner>
{
    const double Rhythm = 28, FirstAfter = 2; // seconds
    const int Most = 8; // customers at a time
    const float WalkSpeed = 2.3f;
    const float LessonHaste = 1.6f;

    /// <summary>The player's first customers come from round the corner, are quick and buy little.</summary>
    public static readonly Holds LessonRuns = Game.Holds();
    /// <summary>Nobody comes while so many shop or stand in line.</summary>
    public static readonly Holds<int> Held = Game.Holds<int>();

    double next;

    /// <summary>All the market's shoppers, those who are leaving included.</summary>
    public readonly List<CustomerAI> marketCustomers = [];

    /// <summary>Those who shop or stand in line.</summary>
    public int Unpaid => marketCustomers.Count(static customer => customer.AwaitsService && !customer.hasPaid);
    Chance Chance => App.Random("customers");

    protected override void Enabled() => DayNightCycle.dayStarted.Add(SendHome);
    protected override void Disabled() => DayNightCycle.dayStarted.Remove(SendHome);

    /// <summary>Behind the dark screen, those who are on their way out are gone.</summary>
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
        next += Rhythm;
        if (MaySpawn)
            SpawnShopper(LessonRuns.Any ? tutorialPoint : PlaceOutOfSight());
    }

    bool MaySpawn => The.Day.HasTimeFor(DayNightCycle.LastCustomersBefore) && marketCustomers.Count < Most && !Held.On(Unpaid)
        && The.Shops.IsHaveProduct();

    /// <summary>One more shopper, from just round the corner, if one may come.</summary>
    public void SpawnOnboardingCustomer()
    {
        if (MaySpawn)
            SpawnShopper(tutorialPoint);
    }

    /// <summary>What he will take is kept for him from now on, so that he doesn't walk in for nothing.</summary>
    public void SpawnShopper(Vector3 place)
    {
        // One box of chips has to do for the first three.
        var wanted = The.Shops.GetProducts(Chance.Whole(1, LessonRuns.Any ? 3 : 6));
        var customer = Make(Townspeople.AnyLook(Chance), place, entrance);
        customer.Begin(new ShoppingTask_Customer(customer, entrance, register, wanted));
    }

    /// <summary>A shopper of the last visit, with his goods, on his place in the line.</summary>
    public void BringBack(int look, List<Goods> goods, Vector3 place)
    {
        var customer = Make(look, place, register.Node.WorldPosition);
        customer.goods.AddRange(goods);
        customer.TakeBasket();
        customer.Begin(new PaymentTask_Customer(customer, register));
    }

    /// <summary>A car's driver gets out to pay. He is no shopper: his car brings him back after a restart.</summary>
    public void SpawnCustomerWithIndexForGas(Vector3 position, Car car, int index)
    {
        var driver = car.driver = CustomerAI.Make(index, WalkSpeed);
        driver.Node.At(position, (car.lastPump!.counter.Node.WorldPosition - position).Yaw());
        Scene.Add(driver.Node);
        driver.Begin(new GasPaymentTask_Customer(driver, car));
    }

    CustomerAI Make(int look, Vector3 place, Vector3 ahead)
    {
        var customer = CustomerAI.Make(look, WalkSpeed * Chance.Between(0.9f, 1.1f) * (LessonRuns.Any ? LessonHaste : 1));
        customer.Node.At(place, (ahead - place).Yaw());
        marketCustomers.Add(customer);
        Scene.Add(customer.Node);
        return customer;
    }

    /// <summary>Where nobody sees him appear, or else as far away as there is.</summary>
    Vector3 PlaceOutOfSight()
    {
        var hidden = Array.FindAll(streets, place => !Townspeople.IsInSight(place));
        return hidden.Length > 0 ? Chance.Pick(hidden) : streets.MaxBy(place => Vector3.Distance(place, App.Look.Camera.Place));
    }

    /// <summary>Where somebody who is done walks off to.</summary>
    public Vector3 WayOut(Vector3 from) => Chance.Pick(Array.FindAll(streets, place => Geometry.FlatDistance(place, from) > 2));
}
