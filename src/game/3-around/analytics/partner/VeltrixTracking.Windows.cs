namespace Tollaven;

// Windows, hints, cut-scenes and buttons.
public static partial class VeltrixTracking
{
    public static void Popup(string what, string type, string? trigger = null) => Tell("popup_" + what, "type", type, "trigger", trigger);

    public static void PopupShown(string type, string? trigger = null)
    {
        if (Current?.popups.TryAdd(type, trigger) == true)
            Popup("shown", type, trigger);
    }

    /// <summary>The player took what a popup offered. It is still open.</summary>
    public static void PopupAccepted(string type)
    {
        if (Current is { } now && now.popups.TryGetValue(type, out var trigger))
            Popup("accepted", type, trigger);
    }

    public static void PopupClosed(string type)
    {
        if (Current is { } now && now.popups.Remove(type, out var trigger))
            Popup("closed", type, trigger);
    }

    public static void Hint(string what, string type) => Tell("hint_" + what, "type", type);

    public static void HintOffered(string type)
    {
        if (Current?.hints.Add(type) == true)
            Hint("offered", type);
    }

    public static void HintAnswered(string type, bool accepted)
    {
        if (Current?.hints.Remove(type) == true)
            Hint(accepted ? "accepted" : "rejected", type);
    }

    /// <summary>A hint went away unanswered.</summary>
    public static void HintDropped(string type) => Current?.hints.Remove(type);

    public static void CutsceneStarted(string id)
    {
        Current?.cutscenes[id] = Game.App.Real.Now;
        Tell("cutscene_started", "scene_id", id);
    }

    public static void CutsceneEnded(string id, bool skipped)
    {
        if (Current is not { } now || !now.cutscenes.Remove(id, out var began))
            return;
        if (skipped)
            Tell("cutscene_skipped", "scene_id", id, "time_elapsed_seconds", (float)Math.Round(Game.App.Real.Now - began));
        else
            Tell("cutscene_finished", "scene_id", id);
    }

    public static void Button(string what, string type, string? trigger = null) => Tell("button_" + what, "type", type, "trigger", trigger);

    /// <summary>May be called in every frame: only a change is reported.</summary>
    public static void ButtonVisible(string type, string trigger, bool visible)
    {
        if (Current?.buttonsShown is { } shown && (visible ? shown.Add((type, trigger)) : shown.Remove((type, trigger))))
            Button(visible ? "shown" : "hidden", type, trigger);
    }
}
