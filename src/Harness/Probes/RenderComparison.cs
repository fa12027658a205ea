using Battlefield.Sky;

namespace Harness.Probes;

/// <summary>Two ways to draw one moment.</summary>
/// <param name="Text">Describes what is compared.</param>
/// <param name="Set">Switches to the optimized way, or to the baseline for false; null if there is only one way.</param>
internal sealed record RenderComparison(string Text, Action<bool>? Set)
{
    public string Baseline { get; init; } = "baseline";

    public string Optimized { get; init; } = "cached-placement";

    /// <summary>Share of the picture's width and height that is drawn in the optimized way.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Explains the names, or is null where they speak for themselves.</summary>
    public string? Remark { get; init; }

    private bool IsOfClouds => Baseline != "baseline";

    /// <summary>Whether to measure other simplifications as well.</summary>
    public bool HasControls { get; init; }

    /// <summary>Returns the comparison that the files ask for. If there are several, the first in this order counts.</summary>
    public static RenderComparison Choose(ControlFolder files, FrozenWorld world)
    {
        if (files.Has("mountain-cloud-compare"))
        {
            world.Clouds = [.. Find.All<MeshRenderer>().Where(static thing => thing.Name == MountainCloudPresentation.Bank)];
            return Clouds("Mountain cloud volume disabled versus enabled; rolling terrain shadows enabled in both variants", world);
        }
        if (files.Has("cloud-compare"))
        {
            world.Clouds = Find.All<AlpineCloudPresentation>();
            return Clouds("Rolling terrain shadows disabled versus enabled; visible clouds withheld", world);
        }
        if (files.Has("mobile-compare"))
        {
            var scale = files.Scale("candidate-scale") ?? .5f;
            return new("Full resolution versus reduced world resolution, including upscale", better => world.Scale = better ? scale : 1)
            {
                Scale = scale, Remark = "Here cached-placement names the reduced resolution.",
            };
        }
        if (files.Has("snow-diagnosis"))
            return new("snow enabled versus disabled", world.SetSnowless) { Remark = "Here cached-placement names the land without snow." };
        if (files.Has("snow-compare"))
            return new("None: snow is drawn in one way only, so there is no previous one. What it costs is told by snow-diagnosis.", null);
        return new("original versus optimized terrain", world.ShowPlainForms)
        {
            HasControls = true,
            Remark = "Here cached-placement names the plainer forms in which land, plants and stones are seen from high above.",
        };
    }

    public string PictureOf(bool optimized)
    {
        var name = optimized ? Optimized : Baseline;
        return IsOfClouds ? name : name + "-repeat";
    }

    private static RenderComparison Clouds(string text, FrozenWorld world) =>
        new(text, world.ShowClouds) { Baseline = "cloud-off", Optimized = "cloud-on" };
}
