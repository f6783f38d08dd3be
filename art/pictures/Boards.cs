using SkiaSharp;

/// <summary>
/// Sheets from which windows cut their painted parts. Places are pixels of the sheet; the picture is twice as large.
/// No words are painted: the game writes them in the player's language.
/// </summary>
static class Boards
{
    public static readonly Dictionary<string, (int Width, int Height, Action<Brush> Paint)> All = new()
    {
        ["ApprovedUI/Reference/board-02"] = (1183, 1329, BuyButton),
        ["ApprovedUI/Reference/board-03"] = (1891, 832, Controls),
        ["ApprovedUI/Reference/board-04"] = (1182, 1330, SettingsAndRating),
        ["ApprovedUI/Reference/board-05"] = (1774, 887, EndOfDay),
        ["ApprovedUI/Reference/board-06"] = (1186, 1326, PriceAndCash),
        ["ApprovedUI/Settings/GraphicsIcon"] = (90, 88, brush => Tile(brush, "Graphics", 10, 9)),
        ["ApprovedUI/Settings/GraphicsTrack"] = (306, 68, brush => brush.Well(Box(0, 0, 306, 68), 50)),
        ["ApprovedUI/Settings/GraphicsPill"] = (103, 68, brush => brush.Plate(Box(0, 4, 103, 58), 38, Face.Buy)),
        ["ApprovedUI/HD/Close"] = (74, 67, brush => CloseButton(brush, 0, 0, 74, 64)),
    };

    static void BuyButton(Brush brush) => brush.Plate(Box(718, 410, 300, 80), 28, Face.Buy);

    static void Controls(Brush brush)
    {
        brush.Plate(Box(1718, 282, 126, 124), 124, Face.Secondary);
        brush.Icon("Hand", 2 * 1751, 2 * 311, 122);
        brush.Plate(Box(1498, 542, 31, 32), 16, Face.Secondary);
        brush.Icon("Minus", 2 * 1498 + 13, 2 * 542 + 14, 36);
        brush.Plate(Box(1560, 542, 31, 32), 16, Face.Buy);
        brush.Icon("Plus", 2 * 1560 + 13, 2 * 542 + 14, 36);
        brush.Plate(Box(1641, 542, 27, 30), 16, Face.Close);
        brush.Icon("Close", 2 * 1641 + 11, 2 * 542 + 14, 32);
    }

    static void SettingsAndRating(Brush brush)
    {
        // More rows are put in under the third one and above the lower edge.
        brush.Settled = .5f;
        brush.Window(Box(254, 95, 672, 504), 74, 74);
        brush.Settled = 1;
        foreach (var (y, icon) in new[] { (165, "Music"), (261, "SoundOn"), (358, "Vibration"), (461, "Joystick") })
        {
            brush.Row(Box(296, y, 588, 88), 40);
            Tile(brush, icon, 324, y + 9);
        }
        brush.Switch(Box(708, 181, 164, 56));
        brush.Plate(Box(409, 71, 366, 82), 52, Face.Header, shadow: true);

        brush.Settled = .3f;
        brush.Window(Box(253, 760, 675, 505), 74, 74);
        brush.Settled = 1;
        brush.Plate(Box(407, 735, 369, 82), 52, Face.Header, shadow: true);
        brush.Icon("Customer", 2 * 290, 2 * 900, 460);
        for (var star = 0; star < 5; star++)
            brush.Icon("LevelStar", 2 * (556 + 68 * star), 2 * 916, 132);
        brush.Plate(Box(553, 1045, 331, 94), 48, Face.Buy);
        brush.Plate(Box(589, 1142, 261, 74), 40, Face.Secondary);
    }

    static void EndOfDay(Brush brush)
    {
        // The rows' values are laid over strips cut from the plain paper, and the lower part is stretched.
        brush.Settled = .35f;
        brush.Window(Box(549, 474, 389, 393), 64, 48);
        brush.Settled = 1;
        brush.Fill(Box(571, 513, 339, 107), 30, "#B98A4A");
        brush.Fill(Box(574, 516, 333, 101), 24, "#6A4E92");
        brush.Plate(Box(628, 456, 226, 58), 44, Face.Header, shadow: true);

        brush.Icon("Cash", 2 * 585, 2 * 625.5f, 54);
        brush.Fill(Box(581, 654.5f, 319, 1.2f), 1, "#66C48C46");
        brush.Icon("Cart", 2 * 585, 2 * 657.5f, 54);
        brush.Row(Box(574, 687, 333, 32), 20, "#F0BA5C", "#E8B054", "#FFE2A0", "#FFE2A0");
        brush.Icon("Statistics", 2 * 585, 2 * 689.5f, 54);

        brush.Plate(Box(577, 730, 328, 59), 24, Face.Secondary);
        CloseButton(brush, 894, 468, 48, 50);
    }

    static void PriceAndCash(Brush brush)
    {
        brush.Settled = .3f;
        brush.Window(Box(131, 792, 448, 461), 56, 56);
        brush.Settled = 1;
        brush.Plate(Box(184, 777, 340, 79), 40, Face.Header, shadow: true);
        brush.Icon("PriceTag", 2 * 247, 2 * 790, 72);
        brush.Well(Box(160, 870, 130, 165), 32);
        brush.Icon("Barrel", 2 * 184, 2 * 904, 180);
        brush.Row(Box(309, 870, 239, 165), 32);
        brush.Row(Box(313.5f, 958.5f, 230, 67), 25, "#BEE89C", "#96CE70", "#E5F7CA", "#E5F7CA");
        brush.Well(Box(160, 1145, 143, 67), 30);
        brush.Icon("Energy", 2 * 169, 2 * 1158, 80);
        brush.Plate(Box(313, 1138, 240, 84), 24, Face.Buy);

        brush.Settled = .3f;
        brush.Window(Box(634, 779, 459, 476), 64, 64);
        brush.Settled = 1;
        brush.Plate(Box(700, 784, 326, 72), 40, Face.Header);
        brush.Icon("Cash", 2 * 744, 2 * 788, 70);
        brush.Icon("MoneyCase", 2 * 776, 2 * 876, 350);
        brush.Well(Box(730, 1058, 266, 60), 30);
        brush.Plate(Box(708, 1136, 309, 68), 30, Face.Buy);
        brush.Icon("Video", 2 * 752, 2 * 1147, 88);
        CloseButton(brush, 1039, 788, 46, 49);
    }

    static void Tile(Brush brush, string icon, float x, float y)
    {
        brush.Fill(Box(x, y, 70, 70), 39, "#FCE6BC");
        brush.Icon(icon, 2 * x + 18, 2 * y + 18, 104);
    }

    static void CloseButton(Brush brush, float x, float y, float width, float height)
    {
        brush.Plate(Box(x, y, width, height), 24, Face.Close);
        var cross = height * .96f;
        brush.Icon("Close", 2 * x + width - cross / 2, 2 * y + height - cross / 2, cross);
    }

    static SKRect Box(float x, float y, float width, float height) => SKRect.Create(2 * x, 2 * y, 2 * width, 2 * height);
}
