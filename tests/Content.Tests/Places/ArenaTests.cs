using System.Numerics;
using Content.Arenas;
using Content.Land;
using Content.Places;
using Engine;
using Engine.Graphics;

namespace Content.Tests.Places;

public class ArenaTests
{
    [Theory]
    [InlineData("FROST", "frost")]
    [InlineData("glade", "glade")]
    [InlineData("", "moor")]
    [InlineData(null, "moor")]
    [InlineData("desert", "moor")]
    public void A_theme_is_found_in_any_letters(string? name, string found) => Assert.Equal(found, ArenaTheme.Get(name).Name);

    [Fact]
    public void Mixing_two_arena_themes_equally_gives_half_the_snow()
    {
        var (moor, frost) = (ArenaTheme.Get("moor"), ArenaTheme.Get("frost"));
        Weather.Mix(moor, frost, .5f, null);

        Assert.Equal(new Vector4(.5f, 0, 0, .5f), ShaderGlobals.Vector("_RLSeason"));
        Assert.Equal((moor.FogDensity + frost.FogDensity) / 2, RenderSettings.FogDensity, .0001f);
    }

    /// <summary>Firs of a snowy arena stood in the next one for a single picture.</summary>
    [Fact]
    public void Things_of_a_season_come_and_go_in_the_same_frame_as_its_weather()
    {
        SceneObject scenery = new("Seasons"), firs = new("Firs");
        scenery.Add<SeasonDressing>().Add("frost", firs);
        var weather = scenery.Add<LateWeather>();
        foreach (var theme in (string[])["frost", "moor"])
        {
            weather.Theme = theme;
            Game.Step();
            Assert.Equal(theme == "frost", firs.Active);
        }
        scenery.Destroy();
        firs.Destroy();
    }

    [Fact]
    public void The_shell_holds_all_that_the_game_looks_for_and_leaves_room_to_fight()
    {
        var arena = new SceneObject("Arena").Transform;
        ArenaShell.Raise(arena);

        foreach (var name in (string[])["Ground", "OuterPlain", "ArenaDetail", "Boulders", "Pebbles", "BogPools",
            "GroveDressing", "Vista"])
            Assert.True(arena.Child(name) != null, $"there is no \"{name}\"");
        Assert.Equal(Ground.Ponds.Length, arena.Child("BogPools")!.Children.ToArray().Count(
            static thing => thing.Owner.Name == "BogPond"));
        foreach (var body in arena.Owner.GetAllInChildren<Engine.Physics.CapsuleCollider>(includeInactive: true))
        {
            var far = (body.Transform.Position with { Y = 0 }).Length();
            Assert.True(far > 23, $"\"{body.Owner.Name}\" stands {far:0} m from the middle, where people fight");
        }
        var triangles = arena.Owner.GetAllInChildren<MeshRenderer>().Sum(
            static shown => shown.Mesh!.Parts.Sum(static part => part.Length) / 3);
        Assert.InRange(triangles, 20_000, 120_000);
        arena.Owner.Destroy();
    }

    [Fact]
    public void Things_are_set_out_the_same_way_every_time()
    {
        Assert.Equal(PropPositions.Plants(), PropPositions.Plants());
        Assert.Equal(PropPositions.Frost(), PropPositions.Frost());
    }

    [Fact]
    public void Every_map_names_a_theme_that_exists() => Assert.All(ArenaTexts.All, static map =>
    {
        var line = map.Text.Split('\n').FirstOrDefault(static line => line.StartsWith("# theme:", StringComparison.Ordinal));
        if (line is not null) Assert.Contains(line[8..].Trim(), ArenaTheme.Presets.Keys);
    });

    /// <summary>Changes the weather as late in a frame as the next arena does.</summary>
    [Order(900)]
    private sealed class LateWeather : Component
    {
        public string Theme { get; set; } = "moor";

        protected override void OnUpdate() => Weather.Mix(ArenaTheme.Get(Theme), ArenaTheme.Get(Theme), 1, null);
    }
}
