/*
 * Checks the translation tables, first as raw tab-separated files and then through Loc, which
 * finds the row for a finished English text and fills the translation's gaps. Several tests
 * collect faults in a list and compare it with an empty one, so that one run names all of them.
 * Loc's language is shared state: Column and several tests change it and leave it changed.
 */
using System.Text.RegularExpressions;
using Tollaven.Engine;
using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class StationTextTests : StationTest
{
    static readonly string[] fonts = [StationUITheme.TitleFont, StationUITheme.HudFont];

    [Fact]
    public void EveryRowHasAllLanguagesAndEveryLetterHasAFont()
    {
        var tables = Loc.Files.Select(file => Player.App.Assets.Text(file).TrimEnd('\n').Split('\n')).ToList();
        // The first line of each file holds the language codes in the order of Loc.Codes, so a
        // cell's position gives its language.
        Assert.All(tables, lines => Assert.Equal(Loc.Codes, lines[0].Split('\t')));
        var faults = new List<string>();
        var keys = new HashSet<string>();
        foreach (var line in tables.SelectMany(lines => lines.Skip(1)).Where(line => !line.StartsWith('#')))
        {
            var row = line.Split('\t');
            // Without this, Gaps would find a lone { and } in a key with {0:text} where the cells
            // have {0}, and the row would be reported.
            row[0] = row[0].Replace(":text}", "}");
            if (!keys.Add(row[0].Split(KeyNames.Separator)[0]))
                faults.Add($"{row[0]}: is there twice");
            if (row.Length != Loc.Codes.Length || row.Contains(""))
                faults.Add($"{row[0]}: {row.Count(cell => cell != "")} of {Loc.Codes.Length} languages");
            foreach (var cell in row.SelectMany(cell => cell.Split(KeyNames.Separator)))
            {
                if (!Gaps(cell).SequenceEqual(Gaps(row[0].Split(KeyNames.Separator)[0])))
                    faults.Add($"{row[0]}: other gaps in {cell}");
                faults.AddRange(KeyNames.Gap.Matches(cell).Where(gap => !Player.App.Input.Keys.ContainsKey(gap.Groups[1].Value))
                    .Select(gap => $"{row[0]}: there is no action {gap}"));
                foreach (var font in fonts)
                    new TextStyle(font, 20).Measure(cell); // a letter without a font is an error in the log
            }
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void AllLanguagesNameTheSameKeys()
    {
        // Players with a keyboard read the part after the slashes.
        static HashSet<string> KeysIn(string cell) =>
            [.. KeyNames.Gap.Matches(cell.Split(KeyNames.Separator)[^1]).Select(gap => gap.Value)];
        var rows = Loc.Files.SelectMany(file => Player.App.Assets.Text(file).TrimEnd('\n').Split('\n'))
            .Where(line => !line.StartsWith('#')).Select(line => line.Split('\t'));
        // Compares sets, so a translation may name keys in another order. The first cell, the
        // English one, sets what is expected.
        Assert.Empty(rows.SelectMany(row => row.Where(cell => !KeysIn(cell).SetEquals(KeysIn(row[0])))
            .Select(cell => $"{row[0]}: other keys in {cell}")));
    }

    /// <summary>The texts of a language, by their English.</summary>
    static Dictionary<string, string> Column(string code)
    {
        // The dictionary is filled at once, while this language is selected. Callers use
        // Select(Column), which is lazy, so each language is selected only when the loop reaches
        // it.
        Loc.Select(code);
        return Loc.Keys.ToDictionary(key => key, Loc.T);
    }

    [Fact]
    public void SentencesCallButtonsByTheirLabels()
    {
        Player.Touch(); // for players with a keyboard, English names the key instead
        string[] buttons = ["SHOP", "HARBOUR", "FREE", "PLACE", "SET PRICE", "END DAY", "Expand", "Unlock", "Upgrade"];
        var faults = new List<string>();
        foreach (var column in Loc.Codes.Select(Column))
        {
            foreach (var button in buttons)
            {
                // A key with "Tap SHOP" or "tap SHOP" needs a translation that contains the
                // translation of SHOP itself, letter for letter.
                faults.AddRange(column.Where(row => Regex.IsMatch(row.Key, $@"\b[Tt]ap {button}\b") && !row.Value.Contains(column[button]))
                    .Select(row => $"{row.Value} does not say {column[button]}"));
            }
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void WordsThatTheHelperStressesOccurInTheSentences()
    {
        Player.Touch();
        var list = Loc.Keys.Single(key => key.Contains('|'));
        // The list's own row is left out, or each word would be found in it.
        foreach (var column in Loc.Codes.Select(Column))
            Assert.DoesNotContain(column[list].Split('|'), thing => !column.Any(row => row.Key != list && row.Value.Contains(thing)));
    }

    [Fact]
    public void NoSentenceIsLeftInEnglishAndThaiSentencesCanWrap()
    {
        // Skips the first language, English. Equal texts pass with up to three words of three or
        // more letters, which lets names and short labels through.
        foreach (var column in Loc.Codes.Skip(1).Select(Column))
            Assert.DoesNotContain(column, row => row.Key == row.Value && Regex.Count(row.Key, "[A-Za-z]{3,}") > 3);
        // Thai has no spaces between words. A line can only wrap at a space without width.
        Assert.DoesNotContain(Column("th").Values, cell => Regex.IsMatch(cell, @"\p{IsThai}{24}"));
    }

    /// <summary>
    /// Gaps for keys are taken out first, as other checks cover them. "{1} of {0}, {0}" gives {0}
    /// and {1}: order and repetition don't matter, but a stray brace is returned too and shows up
    /// as a difference.
    /// </summary>
    static IEnumerable<string> Gaps(string text) =>
        Regex.Matches(KeyNames.Gap.Replace(text, ""), @"\{\d+\}|[{}]").Select(gap => gap.Value).Distinct().Order();

    [Fact]
    public void EveryTextInTheStationHasARow()
    {
        // A LocalizedText is looked up by its key, since its text may already be translated.
        var texts = Player.App.World.Scenes.SelectMany(scene => scene.Below()).OfType<Label>()
            .Where(label => !label.IsVerbatim)
            .Select(label => (label as LocalizedText)?.Key ?? label.Text)
            .Concat(Catalogue.Items.Select(item => item.itemName));
        Assert.Empty(texts.Where(text => !Loc.Has(text)).Distinct());
    }

    /// <summary>
    /// T gets the finished text and must find its row: "DAY 12" fits "DAY {0}", and Turkish puts
    /// the number first. A text without a row, such as "DAY OFF", comes back unchanged.
    /// </summary>
    [Theory]
    [InlineData("de", "SHOP", "SHOP")]
    [InlineData("de", "LEVEL 7", "LEVEL 7")]
    [InlineData("tr", "DAY 12", "12. GÜN")]
    [InlineData("tr", "DRINKS FRIDGE", "İÇECEK BUZDOLABI")] // a name in capitals, with a Turkish i
    [InlineData("fr", "HIRE CASHIER", "EMBAUCHER : CAISSIÈRE")] // a text within a text
    [InlineData("de", "0/5 XP", "0/5 EP")]
    [InlineData("de", "DAY OFF", "DAY OFF")]
    [InlineData("es", "1 500", "1 500")]
    [InlineData("ja", "Otto", "Otto")]
    public void TextsAreTranslatedAfterTheirGapsAreFilled(string language, string english, string shown)
    {
        Loc.Set(language);
        Assert.Equal(shown, Loc.T(english));
    }

    [Theory]
    [InlineData("DAY 12", true)]
    [InlineData("DAY OFF", false)] // fits "DAY {0}", whose gap is for a number
    [InlineData("1.5K CHIPS", true)]
    [InlineData("POKER CHIPS", false)]
    [InlineData("HIRE CASHIER", true)]
    [InlineData("HIRE A JUGGLER", false)] // the gap takes a text, but this one has no row
    public void TextsWithoutARowAreDetected(string english, bool isKnown) => Assert.Equal(isKnown, Loc.Has(english));

    [Fact]
    public void LabelsNameTheKeyOnThePlayersDevice()
    {
        const string Given = "Tap the X button to hang the foam gun back on its rack.";
        var sign = Station.Add(new Canvas()).Add(new Label(Given, new(StationUITheme.TitleFont, 20)));
        // The label gets no new text from the test, so its letter count shows that it followed the
        // device and language by itself. Bold tags don't count as letters.
        void AssertShows(string text)
        {
            Player.Wait(0.1);
            Assert.Equal((text, text.Length), (Regex.Replace(Loc.T(Given), "</?b>", ""), sign.LetterCount));
        }

        AssertShows("Press X to hang the foam gun back on its rack.");
        Loc.Select("de");
        AssertShows("Drück X, um die Schaumpistole aufzuhängen.");
        // Two keys for one action: the last device used decides which is named, here the pad's
        // and, after W, the keyboard's.
        Player.App.Input.Keys["put back"] = ["X", "Pad A"];
        Player.App.Input.Press("Pad A");
        AssertShows("Drück die untere Taste, um die Schaumpistole aufzuhängen.");
        Player.App.Input.Press("W");
        Player.App.Input.Printed = key => key == "X" ? "Num Lock" : key; // a keyboard with unusual names
        AssertShows("Drück Num Lock, um die Schaumpistole aufzuhängen.");
        Loc.Select("en");
        Player.Touch();
        AssertShows(Given);
    }

    [Theory]
    [InlineData("de en", "Tollaven kann nicht weiterlaufen.\nTollaven has run into a problem.\n\nNo screen")]
    [InlineData("sv de", "Tollaven kann nicht weiterlaufen.\nTollaven has run into a problem.\n\nNo screen")]
    [InlineData("sv", "Tollaven has run into a problem.\n\nNo screen")]
    public void FailedStartIsExplainedInTheSystemsLanguageAndInEnglish(string languages, string message)
    {
        // Swedish isn't among the game's languages: "sv de" falls through to German, and "sv"
        // alone leaves only the English text.
        Loc.InitWithoutGame(Assets.Shipped, languages.Split(' '));
        Assert.Equal(message, FailureMessage.About(new AggregateException(new InvalidOperationException("No screen")), null));
    }

    [Fact]
    public void ChosenLanguageSurvivesAKill()
    {
        // No time passes before the kill, so Set itself has to store the choice.
        Loc.Set("ar");
        Player.Kill();
        Player.ComeBack();
        Assert.Equal("ar", Loc.Current);
    }
}
