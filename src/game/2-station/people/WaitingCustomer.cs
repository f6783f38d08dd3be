namespace Tollaven;

/// <summary>
/// Keeps the day from ending until a shopper has paid. For a driver, their car does that. Both call for service from the front of a queue.
/// </summary>
public sealed class WaitingCustomer(CustomerAI customer) : Waiting
{
    public const float FaceHeight = 1.6f;

    static readonly ServiceCall atRegister = new("Register", 2.2f), atFuelCounter = new("PaymentTerminal", 2.2f);

    public override PendingJob? Job => customer.task switch
    {
        PaymentTask_Customer => new(Node, "A customer is waiting at the checkout. Serve them to end the day.", FaceHeight),
        ShoppingTask_Customer => new(Node, "A customer is still shopping. Check them out to end the day.", FaceHeight),
        _ => null,
    };

    public override bool IsLeftToStaff => The.Station.servicePoint.IsStaffed;

    // Once a customer is calling, a small step aside doesn't end the call.
    public override ServiceCall? Call(bool calledBefore) =>
        customer.task is { IsLeaving: false, Counter: { IsEmpty: true, IsStaffed: false } counter }
        && counter.line.FirstCustomer == customer && !Worker.IsClaimed(counter)
        && customer.movement.HasReachedPosition(customer.targetPosition, calledBefore ? 1 : 0.5f)
            ? counter is ServicePointManager ? atRegister : atFuelCounter
            : null;

    public override void SendHome() => customer.Close();
}
