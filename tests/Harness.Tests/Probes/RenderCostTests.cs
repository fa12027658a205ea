using System.Numerics;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Harness.Probes;

namespace Harness.Tests.Probes;

public sealed class RenderCostTests
{
    private const string Folder = "render-cost-probe";

    [Theory]
    [InlineData(
        "", "original versus optimized terrain",
        "baseline cached-placement baseline-repeat cached-placement-repeat terrain-simple shadows-off half-resolution")]
    [InlineData(
        "cloud-compare mountain-cloud-compare", "Mountain cloud volume disabled versus enabled; rolling terrain shadows enabled in both variants",
        "cloud-off cloud-on cloud-off-repeat cloud-on-repeat")]
    [InlineData(
        "snow-diagnosis mobile-compare", "Full resolution versus reduced world resolution, including upscale",
        "baseline cached-placement baseline-repeat cached-placement-repeat")]
    [InlineData("snow-compare", "None: snow is drawn in one way only, so there is no previous one. What it costs is told by snow-diagnosis.", "")]
    [InlineData("live-only", "None: the game was sampled as it is played, without a render or read-back of the probe's own.", "")]
    public void A_render_cost_request_is_measured_once_with_its_options(string options, string comparison, string modes)
    {
        using ProbeStage bench = new();
        foreach (var file in $"enabled run {options}".Split(' ', StringSplitOptions.RemoveEmptyEntries)) bench.Write($"{Folder}/{file}");
        AndroidRenderCostProbe.Install();
        var report = Json.Read<RenderCostReport>(bench.Await(Folder, "Bench-*.json"))!;
        Assert.Equal((comparison, modes), (report.Comparison, string.Join(' ', report.Costs.Select(static cost => cost.Mode))));
        Assert.InRange(report.LiveSampleSeconds, 4.5, 5.1);
        Assert.False(File.Exists(Path.Combine(bench.DataFolder, Folder, "run")));
        Assert.Equal(modes.Length > 0, report.Scope.StartsWith("Paired frozen world renders", StringComparison.Ordinal));
        Assert.Equal((1, true), (Clock.Scale, Screen.IsDrawn));
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(0, 4)]
    public void A_scene_loaded_during_a_measurement_keeps_its_own_speed(float set, float found)
    {
        using ProbeStage bench = new();
        bench.Write($"{Folder}/enabled");
        bench.Write($"{Folder}/run");
        AndroidRenderCostProbe.Install();
        Clock.Scale = 4;
        for (var frame = 0; Clock.Scale > 0; frame++)
        {
            Assert.True(frame < 1000);
            Game.Step();
        }
        Game.Load("Bench");
        Game.Step();
        var own = RenderSettings.Quality with { ShadowDistance = 7 };
        (Clock.Scale, RenderSettings.Quality) = (set, own);
        Game.Step();
        Assert.Equal((found, own, true), (Clock.Scale, RenderSettings.Quality, Screen.IsDrawn));
    }

    [Theory]
    [InlineData(".75", .75f)]
    [InlineData(" 1\n", 1f)]
    [InlineData("0.4", null)]
    [InlineData("1.2", null)]
    [InlineData("half", null)]
    [InlineData("", null)]
    public void A_scale_beyond_what_can_be_drawn_counts_as_none(string text, float? scale)
    {
        using ProbeStage bench = new();
        bench.Write($"{Folder}/world-scale", text);
        Assert.Equal(scale, new ControlFolder(Folder).Scale("world-scale"));
    }

    /// <summary>Each report takes sixteen samples of a variant.</summary>
    [Theory]
    [InlineData(.5, 8)]
    [InlineData(.95, 15)]
    public void Sixteen_samples_have_a_lower_median_and_one_beyond_what_nearly_all_keep_to(double share, double expected) =>
        Assert.Equal(expected, new List<double>(Enumerable.Range(1, 16).Reverse().Select(static number => (double)number)).At(share));

    [Fact]
    public void A_world_that_was_held_and_changed_is_as_before_afterwards()
    {
        using ProbeStage bench = new();
        var (eye, ground) = (ProbeStage.Eye, new SceneObject("Ground").Add<MeshRenderer>());
        ground.Material = new(ContentShaders.Find("Varrow/Land"));
        ground.Material!.Set("_Snowy", 1f);
        var cloud = new SceneObject("Cloud").Add<MeshRenderer>();
        var hidden = new SceneObject("Hidden").Add<MeshRenderer>();
        hidden.Enabled = false;
        eye.Transform.Position = new(1, 2, 3);
        (eye.Scale, Clock.Scale) = (.7f, 2);
        var before = State();
        using (FrozenWorld world = new(eye) { Clouds = [cloud, hidden], Pose = (Vector3.Zero, Quaternion.Identity) })
        {
            Assert.Equal(1, world.TerrainRenderers);
            world.SetSnowless(snowless: true);
            world.ShowClouds(false);
            world.FlattenTerrain();
            world.Scale = .5f;
            FrozenWorld.DropShadows();
            using RenderTarget film = new(8, 8);
            world.Shoot(film);
            Assert.NotEqual(before, State());
        }
        Assert.Equal(before, State());

        object State() => (
            ground.Material, ground.Material!.Float("_Snowy"), cloud.Enabled, hidden.Enabled, eye.Transform.Position, eye.Scale, Clock.Scale,
            Screen.IsDrawn, RenderSettings.Quality);
    }
}
