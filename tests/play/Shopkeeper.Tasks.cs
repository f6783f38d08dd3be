namespace Tollaven.Play;

public sealed partial class Shopkeeper
{
    bool ClaimTasks()
    {
        var tab = Array.FindIndex(The.Tasks.Sets, set => set.HasGiftReady);
        if (tab < 0)
            return false;
        visitor.Tap("T");
        if (!OnboardingModalScope.OpenViews.Contains("tasks"))
            return false;
        visitor.Tap($"{tab + 1}");
        visitor.Wait(0.5);
        visitor.Tap("E");
        visitor.Wait(0.5);
        return CloseWindow();
    }
}
