using Battlefield.Battles;
using Battlefield.Land;
using Battlefield.Land.Places;
using Battlefield.Sky;
using Battlefield.View;
using Content.InterfaceArt.Pieces;
using Domain.World;
using Engine.Canvas;
using Engine.Text;

namespace Harness.Probes;

/// <summary>
/// Shows four kinds of ground one at a time, at the low resolution of a weak machine. "road-comparison/state.json" in the user's data
/// says which one is shown.
/// </summary>
internal sealed class RoadSurfaceComparison : Component
{
    private const float Scale = .6f;
    private const int FrameRate = 60;

    private const string Hills = """
        9X 9X 8X 7X 6X 4X 3X 3X
        8X 8X 7X 6X 3X 3X 3X 2X
        7X 6X 6X 3X 3X 2X 2X 2X
        5X 5X 4X 3X 2X 2X 1X 1X
        3X 3X 2X 2X 1X 1X 1X 0X
        2X 2X 2X 1X 1X 0X 0X 0X
        1X 1X 1X 0X 0X 0X 2X 3X
        0X 0X 0X 0X 0X 1X 3X 4X
        """, Crossings = """
        0X 0X 0R 0X 0X 0R 0X 0X
        0X 0X 0R 0X 0X 0R 0X 0X
        0R 0R 0R 0R 0R 0R 0R 0R
        0X 0X 0R 0X 0X 0R 0X 0X
        0X 0X 0R 0X 0X 0R 0X 0X
        0R 0R 0R 0R 0R 0R 0X 0X
        0X 0X 0X 0R 0X 0R 0R 0R
        0X 0X 0X 0R 0X 0X 0X 0X
        """;

    private static readonly Country
        Slopes = Bare("Veduchi") with { BoulderShare = .85f, WoodShare = .1f }, Valley = Bare("Shatoy"), Heights = Bare("KezenoyAm");

    private static readonly Section[] Sections =
    [
        new("greenery", "GREEN / ROCKY TERRAIN", Hills, Slopes), new("roads", "ROAD INTERSECTIONS", Crossings, Valley),
        new("snow", "FULL SNOW COVER", Hills, Heights with { SnowLine = -4 }),
        new("snowline", "PATCHY SNOW BOUNDARY", Hills, Heights with { SnowLine = 3 }),
    ];

    private readonly string state = Path.Combine(
        Directory.CreateDirectory(Path.Combine(Platform.Current.DataFolder, "road-comparison")).FullName, "state.json");

    private Section? selected;
    private SceneObject? shown;
    private Label? caption;

    protected override void OnStart()
    {
        ShaderGlobals.Set("_AlpineCloudEnabled", 0f);
        Camera.Main!.Add<MobileWorldResolution>().OverrideScale = Scale;
        Screen.FrameRate = FrameRate;
        var page = UiFactory.Page("Grounds", MathF.Min(Screen.Width, Screen.Height) / 1080f, 1);
        caption = page.Label("Caption", "", TextRole.Heading, 44, StoneBronzeUiTheme.Chalk, TextAlignment.Left);
        caption.Box.At(36, 20, 1200, 70);
        foreach (var (i, section) in Sections.Index())
            page.Button(section.Id, section.Id, PlateKind.Card, 34, () => Select(section)).Get<Box>()!.At(36, 110 + i * 104, 300, 96);
        Select(Sections[0]);
    }

    private static Country Bare(string battle) =>
        BattleTable.Of(battle).Country with { WaterHeight = -1000, FieldShare = 0, Landmarks = [], RimSlopes = default };

    private void Select(Section section)
    {
        if (section != selected)
        {
            selected = section;
            // The old ground must leave the shaders before the new one sets its own values there.
            if (shown != null) shown.DestroyNow();
            shown = new(section.Id, Transform);
            section.Raise(shown.Transform);
        }
        if (caption != null) caption.Text = section.Title;
        File.WriteAllText(state, $$"""{"section":"{{section.Id}}","scale":0.6}""");
    }

    private sealed record Section(string Id, string Title, string Map, Country Country)
    {
        private Scenery? scenery;

        public void Raise(Transform root)
        {
            scenery ??= new(new Landscape(new(Id, Read(Map), Country, [], [])));
            scenery.Raise(root);
            var sun = new SceneObject("Sun", root).Add<Light>();
            sun.IsSun = true;
            var hours = root.Owner.Add<DayNightPresentation>();
            (hours.Country, hours.Sun) = (Country, sun);
        }

        private static TerrainMap Read(string text) =>
            TerrainMapText.TryParse(text, out var map) ? map : throw new FormatException("This isn't a map.");
    }
}
