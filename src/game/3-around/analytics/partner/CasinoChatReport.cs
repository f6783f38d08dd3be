namespace Tollaven;

/// <summary>Reports each line of the casino's owner, and how long the player took to answer it.</summary>
sealed class CasinoChatReport
{
    IEventSink? chatSession;
    string chatId = "";
    double? chatReadyAt; // since when the player can answer

    static double Now => Game.App.Real.Now;

    public void Open(string id, bool ready)
    {
        (chatId, chatReadyAt) = (id, ready ? Now : null);
        chatSession = VeltrixTracking.Begin("npc_chat_started", VeltrixTracking.Data("chat_id", id));
        ReportOffer("shown");
    }

    public void Ready() => chatReadyAt ??= Now;

    public void Complete()
    {
        var reaction = Math.Round((Now - (chatReadyAt ?? Now)) * 1000);
        VeltrixTracking.End(chatSession, "npc_chat_progressed", VeltrixTracking.Data("chat_id", chatId, "reaction_time_ms", reaction));
        VeltrixTracking.End(chatSession, "npc_chat_finished", VeltrixTracking.Data("chat_id", chatId));
        ReportOffer("accepted");
    }

    void ReportOffer(string what)
    {
        if (chatId == CasinoDialogue.Invitation)
            VeltrixTracking.Popup(what, chatId, "casino_host");
    }
}
