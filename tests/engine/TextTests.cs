using System.Numerics;
using Tollaven.Engine;
using Xunit;

namespace Tollaven.Tests;

public sealed class TextTests : EngineTest
{
    static readonly TextStyle Style = new("Rubik_700Bold", 40) { LeastSize = 30 };

    readonly Canvas canvas;

    public TextTests()
    {
        Label.Translation = null; // an earlier test may have set another language
        canvas = scene.Add(new Canvas { Reference = new(1280, 720) });
    }

    Label Show(string text, float width, float height, TextStyle? style = null)
    {
        var label = canvas.Add(new Label(text, style ?? Style) { Size = new(width, height) });
        app.Step(0.01);
        return label;
    }

    [Theory]
    [InlineData("Buy", 200, 50, 40, 1)] // fits
    [InlineData("Mulai hari baru", 270, 50, 30, 1)] // has to shrink
    [InlineData("Mulai hari baru", 170, 80, 30, 2)] // needs two lines
    [InlineData("Sonnenblumenkerne", 260, 80, 20, 1)] // shrinks further, because words aren't broken
    [InlineData("Mulai hari baru di pom bensin", 170, 30, 20, 1, true)] // ends in …
    public void LongTextShrinksThenBreaksIntoLinesThenIsCutOff(
        string text, float width, float height, float least, int lines, bool cut = false)
    {
        var label = Show(text, width, height);
        Assert.Equal(cut, label.IsCut);
        Assert.InRange(label.FontSize, least, 40);
        Assert.Equal(lines, label.LineCount);
        for (var i = 0; i < text.Length; i++)
        {
            var letter = label.PlaceOf(i);
            Assert.InRange(letter.Right, 0, width + 1);
            Assert.InRange(letter.Bottom, 0, height);
        }
    }

    [Fact]
    public void LinesAreAboutEquallyLong()
    {
        const string Sentence = "This shelf holds a different product. Use an empty shelf.";
        var whole = Style.Measure(Sentence).X;
        var label = Show(Sentence, whole * 0.95f, 200, Style with { Wrap = true });
        Assert.Equal(2, label.LineCount);
        Assert.InRange(label.Ink.Width / label.Canvas!.PixelsPerUnit, whole * 0.45f, whole * 0.65f);
    }

    [Fact]
    public void AHyphenStaysWithTheWordBeforeIt()
    {
        const string Name = "Fitness-Energy";
        var label = Show(Name, Style.Measure(Name).X * 0.95f, 200, Style with { Wrap = true });
        Assert.Equal(label.PlaceOf(0).Y, label.PlaceOf(Name.IndexOf('-')).Y);
        Assert.Equal(2, label.LineCount);
    }

    [Fact]
    public void JapaneseLinesEndWithAPhrase()
    {
        const string Sentence = "タブレットを閉じよう。パン屋は道の向かいだよ。";
        var label = Show(Sentence, Style.Measure(Sentence).X * 0.8f, 200, Style with { Wrap = true });
        Assert.Equal(label.PlaceOf(0).Y, label.PlaceOf(Sentence.IndexOf('は')).Y);
        Assert.Equal(2, label.LineCount);
    }

    [Fact]
    public void WrappedTextKeepsItsSizeIfItsLinesFit()
    {
        var label = Show("Peanut Butter Cups", 260, 100, Style with { Wrap = true, Lines = 2 });
        Assert.Equal((40, 2), (label.FontSize, label.LineCount));
    }

    [Fact]
    public void ArabicRunsFromRightToLeftWithJoinedLetters()
    {
        // "Price 250 now" begins at the right, but the digits of the number run from left to right.
        var label = Show("السعر 250 الآن", 600, 60, Style with { Across = Align.Start });
        Assert.Equal(Style.Measure(label.Text).X, label.PlaceOf(0).Right, 1.5f);
        Assert.True(label.PlaceOf(0).X > label.PlaceOf(6).X);
        Assert.True(label.PlaceOf(6).X < label.PlaceOf(7).X && label.PlaceOf(7).X < label.PlaceOf(8).X);
        Assert.True(label.PlaceOf(6).X > label.PlaceOf(10).X);
        // These two letters are joined, so they are narrower together.
        Assert.True(Style.Measure("لا").X < 0.9f * (Style.Measure("ل").X + Style.Measure("ا").X));
    }

    [Theory]
    [InlineData("ราคา")]
    [InlineData("値段")]
    [InlineData("가격")]
    [InlineData("價格")]
    [InlineData("Цена")]
    [InlineData("Ücret ğışİ")]
    public void EveryLanguageHasAFont(string text) => Assert.True(Show(text, 400, 60).PlaceOf(text.Length - 1).Width > 10);

    [Fact]
    public void MarksFormatTheTextAndAreNotShown()
    {
        var plain = Style.Measure("340/500");
        Assert.Equal(plain.X, Style.Measure("<color=#FFE447>340</color>/<b></b>500").X, 1);
        Assert.True(Style.Measure("340<size=55%>/500</size>").X < plain.X * 0.85f);
        Assert.True(Style.Measure("1 < 2 <oops>").X > Style.Measure("1 < 2").X * 1.5f);
    }

    [Fact]
    public void RunningCounterAllocatesNoMemory()
    {
        var label = Show("0", 300, 60, Style with { EvenDigits = true, Outline = 0.07f });
        void Count(int from)
        {
            for (var i = 0; i < 200; i++) // like a payout that counts up
            {
                label.Show($"{from + i * 37:N0}");
                app.Step(0.01);
                Assert.True(label.PlaceOf(6).Width > 0);
            }
        }

        Count(123_000);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Count(500_000);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2000);
        Assert.Equal("507,363", label.Text);
    }
}
