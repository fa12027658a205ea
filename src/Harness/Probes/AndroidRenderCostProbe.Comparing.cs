namespace Harness.Probes;

public sealed partial class AndroidRenderCostProbe
{
    private const int PairedSteps = 24, PairedWarmUp = 8, ControlSteps = 40, ControlWarmUp = 10;

    /// <summary>Draws one frozen moment in two ways by turns, so that a busy machine slows both alike.</summary>
    private IEnumerator<Wait> Compare(Camera camera, RenderCostReport report)
    {
        using FrozenWorld world = new(camera);
        (report.Renderers, report.TerrainRenderers) = (world.Renderers, world.TerrainRenderers);
        (report.VisibleCloudRenderers, report.VisibleCloudVertices) = (world.CloudRenderers, world.CloudVertices);
        var chosen = RenderComparison.Choose(files, world);
        (report.Comparison, report.CandidateScale) = (chosen.Text, chosen.Scale);
        if (chosen.Set is null) yield break;
        if (chosen.Remark is { } remark) report.Scope += " " + remark;
        if (PoseOf(files.Read("camera.json")) is { } pose) world.Pose = (pose.CameraPosition, Rotations.Euler(pose.CameraEuler));
        (report.CameraPosition, report.CameraEuler) = (world.Pose.At, world.Pose.Turn.Euler());

        using RenderTarget film = new(Screen.Width, Screen.Height, "Render cost");
        foreach (var suffix in new[] { "", "-repeat" })
        {
            List<double> baseline = [], optimized = [];
            for (var step = 0; step < PairedSteps; step++)
            {
                yield return Wait.EndOfFrame;
                if (camera == null) yield break;
                world.Shoot(film);
                foreach (var isOptimized in new[] { step % 2 == 0, step % 2 != 0 })
                {
                    chosen.Set(isOptimized);
                    var milliseconds = world.Shoot(film);
                    if (step >= PairedWarmUp) (isOptimized ? optimized : baseline).Add(milliseconds);
                }
            }
            Add(chosen.Baseline + suffix, baseline);
            Add(chosen.Optimized + suffix, optimized);
        }
        foreach (var isOptimized in new[] { false, true })
        {
            chosen.Set(isOptimized);
            world.Shoot(film);
            ImageFile.Save(film.Read(), files.PathOf($"{report.Scene}-{chosen.PictureOf(isOptimized)}.png"));
        }
        if (!chosen.HasControls) yield break;
        foreach (var mode in new[] { "terrain-simple", "shadows-off", "half-resolution" })
        {
            world.Restore();
            world.ShowPlainForms(false);
            if (mode == "terrain-simple") world.FlattenTerrain();
            if (mode == "shadows-off") FrozenWorld.DropShadows();
            var divisor = mode == "half-resolution" ? 2 : 1;
            using RenderTarget control = new(Screen.Width / divisor, Screen.Height / divisor, mode);
            List<double> samples = [];
            for (var step = 0; step < ControlSteps; step++)
            {
                yield return Wait.EndOfFrame;
                if (camera == null) yield break;
                world.Shoot(control);
                var milliseconds = world.Shoot(control);
                if (step >= ControlWarmUp) samples.Add(milliseconds);
            }
            Add(mode, samples);
        }

        void Add(string mode, List<double> samples) => report.Costs.Add(new(mode, samples.At(.5), samples.At(.95)));
    }
}
