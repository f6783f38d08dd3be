namespace Tollaven;

// Windows, hints, cut-scenes and buttons.
public static partial class VeltrixTracking
{
    public static void Popup(string what, string type, string trigger) => Tell("popup_" + what, "type", type, "trigger", trigger);

    public static void PopupShown(string type, string? trigger = null)
    {
        if (!IsOpen("popup", type))
            Open("popup", type, "shown", "type", type, "trigger", trigger);
    }

    /// <summary>Reports that the player accepted a popup's offer. The popup still counts as open.</summary>
    public static void PopupAccepted(string type) => Follow("popup", type, "accepted");
    public static void PopupClosed(string type) => Close("popup", type, "closed");

    public static void Hint(string what, string type) => Tell("hint_" + what, "type", type);

    public static void HintOffered(string type)
    {
        if (!IsOpen("hint", type))
            Open("hint", type, "offered", "type", type);
    }

    public static void HintAnswered(string type, bool accepted) => Close("hint", type, accepted ? "accepted" : "rejected");
    /// <summary>Call this when a hint disappears before the player has answered it. Nothing is reported.</summary>
    public static void HintDropped(string type) => Current.open.Remove(("hint", type));

    public static void CutsceneStarted(string id) => Open("cutscene", id, "started", "scene_id", id);

    public static void CutsceneEnded(string id, bool skipped)
    {
        if (!skipped)
            Close("cutscene", id, "finished");
        else if (Current.open.Remove(("cutscene", id), out var scene))
            Tell("cutscene_skipped", "scene_id", id, "time_elapsed_seconds", (float)Math.Round(Game.App.Real.Now - scene.Since));
    }

    public static void Button(string what, string type, string trigger) => Tell("button_" + what, "type", type, "trigger", trigger);

    /// <summary>May be called in every frame: only changes are reported.</summary>
    public static void ButtonVisible(string type, string trigger, bool visible)
    {
        if (visible ? Current.buttonsShown.Add((type, trigger)) : Current.buttonsShown.Remove((type, trigger)))
            Button(visible ? "shown" : "hidden", type, trigger);
    }
}
