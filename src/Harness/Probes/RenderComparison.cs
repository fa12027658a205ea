using Battlefield.Sky;

namespace Harness.Probes;

/// <summary>Two ways to draw one moment.</summary>
/// <param name="Text">What is compared.</param>
/// <param name="Set">Brings about the optimized way, or the baseline for false; nothing where there are no two ways.</param>
internal sealed record RenderComparison(string Text, Action<bool>? Set)
{
    public string Baseline { get; init; } = "baseline";

    public string Optimized { get; init; } = "cached-placement";

    /// <summary>The share of the picture's width and height in the optimized way.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>What the names stand for, where they don't say it themselves.</summary>
    public string? Remark { get; init; }

    private bool IsOfClouds => Baseline != "baseline";

    /// <summary>Whether other things are tried besides.</summary>
    public bool HasControls { get; init; }

    /// <summary>Does what the files ask for, the first of them that are there.</summary>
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
            return new("snow enabled versus disabled", world.Melt) { Remark = "Here cached-placement names the land without snow." };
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
