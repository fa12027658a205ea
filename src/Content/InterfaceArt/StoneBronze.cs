using Content.InterfaceArt.Carving;
using Content.InterfaceArt.Lettering;
using Content.InterfaceArt.Pieces;
using Engine;
using Engine.Graphics;
using Engine.Text;

namespace Content.InterfaceArt;

/// <summary>Everything the interface is drawn with: pictures, plates and letters, made at once on all cores.</summary>
public sealed partial class StoneBronze
{
    /// <summary>Prefix of the plates' names among the pictures, before the names of their surfaces.</summary>
    public const string Plates = "UI/StoneBronze/";

    private readonly Dictionary<string, Sprite> sprites = [];

    /// <param name="density">Pixels per unit of the page for plates and logo: 1 up to a height of 1080, 2 for 4K.</param>
    /// <param name="fonts">Folder with the typeface's files; without one, the folder beside the program.</param>
    public StoneBronze(float density = 1, string? fonts = null)
    {
        fonts ??= Path.Combine(AppContext.BaseDirectory, "Fonts");
        (string Name, Func<Picture> Make)[] pieces = [.. All(density)];
        var pictures = new Picture[pieces.Length];
        Font? regular = null, semiBold = null, narrow = null;

        // The longest work goes first, so that the other cores don't wait for it at the end.
        List<Action> work =
        [
            () => semiBold = new(Path.Combine(fonts, "OpenSans-SemiBold.ttf"), Alphabet.SemiBold),
            () => regular = new(Path.Combine(fonts, "OpenSans-Regular.ttf"), Alphabet.Regular),
            () => narrow = new(Path.Combine(fonts, "OpenSans_Condensed-SemiBold.ttf"), Alphabet.Narrow),
            .. pieces.Select<(string, Func<Picture> Make), Action>((piece, i) => () => pictures[i] = DiskCache.Get(piece.Make)),
        ];
        AllCores.Invoke([.. work]);
        (Regular, SemiBold, Narrow) = (regular!, semiBold!, narrow!);
        Regular.Bold = SemiBold;
        Pictures = pieces.Select((piece, i) => (piece.Name, pictures[i])).ToDictionary(StringComparer.Ordinal);
        MakeMaterials(density);
    }

    public Font Regular { get; }

    public Font SemiBold { get; }

    /// <summary>As heavy as <see cref="SemiBold"/> at three quarters of its width.</summary>
    public Font Narrow { get; }

    /// <summary>
    /// Pictures by name. Those of a row have names like "routeIcons/Village", and stand in the order in which they are numbered.
    /// </summary>
    public IReadOnlyDictionary<string, Picture> Pictures { get; }

    /// <summary>Returns a picture as the interface shows it, or null if there is none of that name.</summary>
    public Sprite? Sprite(string name)
    {
        if (sprites.TryGetValue(name, out var sprite)) return sprite;
        if (!Pictures.TryGetValue(name, out var picture)) return null;
        return sprites[name] = new(picture.ToTexture(name))
        {
            PixelsPerUnit = picture.Density,
            Border = new(picture.Border * picture.Density),
        };
    }

    /// <summary>
    /// Returns a row of pictures in order: "routeIcons", "touchIcons", "aulIcons", "buffIcons", "garrisonIcons", "garrisonMarks",
    /// "battleIcons", "emblems", "abilityIcons" or "boonIcons".
    /// </summary>
    public Sprite[] Row(string name) =>
        [.. Pictures.Keys.Where(key => key.StartsWith(name + "/", StringComparison.Ordinal)).Select(key => Sprite(key)!)];

    /// <summary>Returns the picture in a row that has a thing's name or number.</summary>
    /// <exception cref="ArgumentException">There is none.</exception>
    public Sprite InRow(string row, object thing) =>
        Sprite($"{row}/{thing}") ?? throw new ArgumentException($"There is no picture called {row}/{thing}.");

    /// <summary>Returns the pictures in a row for all values of an enumeration.</summary>
    public IReadOnlyDictionary<T, Sprite> Row<T>(string name) where T : struct, Enum =>
        Enum.GetValues<T>().ToDictionary(static value => value, value => InRow(name, value));

    private static IEnumerable<(string Name, Func<Picture> Make)> All(float density) =>
    [
        ("logo", () => Logo.Make("ORVANE", density)),
        ("logoVarrow", () => Logo.Make("VARROW", density)),
        ("grain", PlateWear.Make),
        ("glowSoft", RoundPieces.Glow),
        ("slotSocket", RoundPieces.Socket),
        ("slotReady", RoundPieces.ReadyRing),
        ("vignette", RoundPieces.Vignette),
        ("veil", RoundPieces.Veil),
        ("routeMountains", Mountains.Make),
        ("halo", RoundPieces.Halo),
        ("routeRing", RoundPieces.RouteRing),
        ("routeBossFrame", RoundPieces.BossFrame),
        ("disc", RoundPieces.Disc),
        ("gem", RoundPieces.Gem),
        ("barFill", RoundPieces.BarFill),
        ("ornamentStrip", Ornaments.Strip),
        ("ornamentCorner", Ornaments.Corner),
        ("ornamentCornerLight", Ornaments.LightCorner),
        ("ornamentDivider", Ornaments.Divider),
        ("arrow", Ornaments.Arrow),
        .. Enum.GetValues<PlateKind>().Select(surface => (Plates + surface, new Func<Picture>(() => PlatePictures.Make(surface, density)))),
        .. Row("routeIcons", RouteSigns.Names, RouteSigns.Make),
        .. Row("touchIcons", TouchSigns.Names, TouchSigns.Make),
        .. Row("aulIcons", AulSigns.Names, AulSigns.Make),
        .. Row("buffIcons", BuffSigns.Names, BuffSigns.Make),
        .. Row("garrisonIcons", GarrisonSigns.Names, GarrisonSigns.Make),
        .. Row("garrisonMarks", GarrisonSigns.Names, GarrisonSigns.Mark),
        .. Row("battleIcons", BattleSigns.Names, BattleSigns.Make),
        .. Row("emblems", Emblems.Names, Emblems.Make),
        .. Row("abilityIcons", AbilitySigns.Names, AbilitySigns.Make),
        .. Row("boonIcons", BoonSigns.Names, BoonSigns.Make),
    ];

    private static IEnumerable<(string, Func<Picture>)> Row(string row, string[] names, Func<string, Picture> make) =>
        names.Select(name => ($"{row}/{name}", new Func<Picture>(() => make(name))));
}
