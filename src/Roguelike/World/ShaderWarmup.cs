namespace Roguelike.World;

/// <summary>
/// Draws every material once out of sight, right after a scene starts. Phones build a shader when it is first drawn, which would
/// otherwise make a fight stutter.
/// </summary>
public sealed class ShaderWarmup : Component
{
    /// <summary>Seconds of drawing after which the rest is left to the next frame.</summary>
    private const float FrameBudget = .1f;

    /// <summary>Metres below the scene's camera at which the materials are drawn.</summary>
    private const float Depth = 400;

    /// <summary>Place of the models in front of the camera that draws them.</summary>
    private static readonly Vector3 Spot = new(0, 0, 6);

    /// <summary>Whether a warm-up is running.</summary>
    public static bool Busy { get; private set; }

    /// <summary>Templates of things that appear only later.</summary>
    public Template[] Spawnables { get; set; } = [];

    protected override void OnStart()
    {
        if (Platform.Current.IsAndroid) Run(WarmUp());
    }

    private IEnumerator<Wait> WarmUp()
    {
        Busy = true;
        try
        {
            DamagePopup.Prewarm(16);
            var camera = Camera.Main;
            if (camera != null && !DeveloperSettings.Warmup.Is("off")) yield return Wait.For(DrawAll(camera));
        }
        finally
        {
            Busy = false;
        }
    }

    private IEnumerator<Wait> DrawAll(Camera main)
    {
        var start = Clock.RealNow;
        var draws = FindDraws();
        SceneObject rig = new("ShaderWarmup");
        RenderTarget target = new(64, 64, "ShaderWarmup");
        try
        {
            rig.Transform.Position = main.Transform.Position - Vector3.UnitY * Depth;
            var camera = rig.Add<Camera>();
            camera.CopyFrom(main);
            (camera.Enabled, camera.Far) = (false, Spot.Z * 2);

            // Two models, since materials that are drawn many at once have a shader of their own for it.
            MeshRenderer[] models = [.. Enumerable.Range(0, 2).Select(_ => new SceneObject("Model", rig.Transform).Add<MeshRenderer>())];
            var (frames, frameStart) = (1, System.Diagnostics.Stopwatch.GetTimestamp());
            foreach (var draw in draws)
            {
                for (var i = 0; i < models.Length; i++) draw.Dress(models[i], height: i * .1f);
                models[1].Enabled = draw.Material.Instancing;
                camera.Render(target);
                if (System.Diagnostics.Stopwatch.GetElapsedTime(frameStart).TotalSeconds < FrameBudget) continue;
                foreach (var model in models) model.Enabled = false;
                yield return Wait.Frame;
                models[0].Enabled = true;
                (frames, frameStart) = (frames + 1, System.Diagnostics.Stopwatch.GetTimestamp());
            }
            Log.Info($"[ShaderWarmup] {draws.Count} material draws in {(Clock.RealNow - start) * 1000:0} ms over {frames} frames");
        }
        finally
        {
            rig.Destroy();
            target.Dispose();
        }
    }

    /// <summary>Returns every material of the scene and of things that may appear later, once for each way in which it takes shadows.</summary>
    private List<Draw> FindDraws()
    {
        List<Draw> draws = [];
        HashSet<(Material, bool)> known = [];
        foreach (var renderer in Find.All<Renderer>()) Add(renderer);
        foreach (var template in Spawnables)
        {
            var made = template.Make();
            foreach (var renderer in made.GetAllInChildren<Renderer>(includeInactive: true)) Add(renderer);
            made.Destroy();
        }
        return draws;

        void Add(Renderer renderer)
        {
            var mesh = renderer switch
            {
                MeshRenderer model => model.Mesh,
                SkinnedMeshRenderer skinned => skinned.Mesh,
                _ => null,
            };
            for (var part = 0; part < Math.Min(renderer.Materials.Length, mesh?.Parts.Length ?? 0); part++)
                foreach (var material in (ReadOnlySpan<Material?>)[renderer.Materials[part], OcclusionDither.Partner(renderer.Materials[part])])
                    if (material is not null && known.Add((material, renderer.TakesShadows)))
                        draws.Add(new(mesh!, part, material, renderer.Shadows, renderer.TakesShadows));
        }
    }

    private sealed record Draw(Mesh Mesh, int Part, Material Material, ShadowMode Shadows, bool TakesShadows)
    {
        public void Dress(MeshRenderer model, float height)
        {
            var materials = new Material?[Mesh.Parts.Length];
            materials[Part] = Material;
            (model.Mesh, model.Materials) = (Mesh, materials);
            (model.Shadows, model.TakesShadows) = (Shadows == ShadowMode.Only ? ShadowMode.On : Shadows, TakesShadows);
            var scale = 1 / Math.Max(1, Mesh.Bounds.Extents.Length());
            model.Transform.LocalScale = new(scale);
            model.Transform.LocalPosition = Spot - Mesh.Bounds.Centre * scale + Vector3.UnitY * height;
        }
    }
}
