using System.Numerics;
using System.Text.Json;
using Tollaven.Engine;

namespace Tollaven;

/// <summary>Imports the file in which early versions of the game saved all furniture. It is read once and never written.</summary>
public sealed class FurnituresSaveLoad : Component
{
    sealed record SavedData(Furnitures.FurnitureTypes Type, Vector3 Position, Vector3 EulerAngles);
    sealed record Wrapper(SavedData?[]? SavedData);

    const string FileName = "FurnitureSave.json";
    const string TakenOverKey = "FurnitureSave.TakenOver";

    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web) { IncludeFields = true };

    protected override void Started()
    {
        if (App.Store.Has(TakenOverKey) || LoadAllSavedData() is not { } records)
            return;
        using var _ = StationPreferenceBatch.Begin();
        foreach (var record in records)
        {
            if (record != null && Enum.IsDefined(record.Type) && float.IsFinite(record.Position.Length() + record.EulerAngles.Y))
                TakeOver(Furnitures.Make(record.Type), new(record.Position, record.EulerAngles.Y));
        }
        App.Store.Set(TakenOverKey, true);
        StationPreferenceBatch.Save();
    }

    /// <summary>Puts a machine into the nearest free bay. Other pieces keep their place, until their area moves them to a spot.</summary>
    void TakeOver(Furniture piece, Spot spot)
    {
        if (piece.saved != null)
            piece.StandOn(spot, Scene);
        else
            PlacementArea.For(piece.type).Where(bay => bay.FreeSlots > 0)
                .MinBy(bay => Geometry.FlatDistance(bay.space.Centre, spot.Place))?.Take(piece, spot);
    }

    /// <summary>Null if there is nothing to read.</summary>
    SavedData?[]? LoadAllSavedData()
    {
        var saveFilePath = Path.Combine(App.Folder, FileName);
        if (!File.Exists(saveFilePath))
            return null;
        try
        {
            var text = File.ReadAllText(saveFilePath);
            if (text == "")
                App.Log.Warning("JSON is empty!");
            else if (JsonSerializer.Deserialize<Wrapper>(text, format)?.SavedData is { } records)
                return records;
            else
                App.Log.Error("JSON deserialize unsuccesfull.");
        }
        catch (Exception problem) when (problem is JsonException or IOException or UnauthorizedAccessException)
        {
            App.Log.Error(FileName, problem);
        }
        return null;
    }
}
