namespace Tollaven;

/// <summary>What a new owner is shown.</summary>
public sealed class OnboardingArea : Area
{
    public override void Reset() => StationOnboardingFlow.ResetStatics();
}
