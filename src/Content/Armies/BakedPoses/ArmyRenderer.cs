using System.Numerics;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Armies.BakedPoses;

/// <summary>Draws hundreds of bodies with a few calls: one for each kind and degree of detail. Coarser meshes throw their shadows.</summary>
public sealed class ArmyRenderer
{
    /// <summary>Pixels of height on the screen above which a body has each degree of detail; smaller ones have the last.</summary>
    private static readonly float[] DetailHeights = [140, 110, 62, 30, 18, 13];

    /// <summary>
    /// Most bodies in each of the first degrees of detail. Where there are more, the height in pixels that this degree requires rises
    /// up to the given one, since no single body stands out in a throng.
    /// </summary>
    private static readonly (int Most, float Tall)[] MaxBodies = [(12, 190), (40, 140), (40, 86)];

    /// <summary>Share of a step's height by which a body must pass it to change its detail, so that it doesn't flicker between two.</summary>
    private const float DetailSlack = .08f;

    /// <summary>
    /// Number of degrees of detail whose poses are interpolated. Coarser bodies jump from pose to pose, which can't be seen from afar.
    /// </summary>
    private const int SmoothDetails = 3;

    /// <summary>Heights of a body that a long evening shadow can reach into the picture.</summary>
    private const float ShadowReach = 2.5f;

    private readonly BakedBody[] bakedBodies;
    private readonly CrowdRenderer[][] shown, shadows, all;
    private readonly Bounds[] bounds;
    private Frustum frustum;
    private Vector3 eye, ahead;
    /// <summary>Heights in pixels of the last frame's near bodies, which decide what each degree of detail requires in the next one.</summary>
    private readonly List<float> nearHeights = [];
    private readonly float[] requiredHeights = [.. DetailHeights];
    /// <summary>Pixels of a metre's height at a distance of one metre.</summary>
    private float pixelsPerMetre;

    public ArmyRenderer(BakedBody[] bakedBodies, Transform under)
    {
        this.bakedBodies = bakedBodies;
        bounds = new Bounds[bakedBodies.Length];
        var root = new SceneObject("Ranks", under).Transform;
        var surface = ContentShaders.Find("Varrow/Crowd");
        shown = [.. bakedBodies.Select(body => body.Meshes.Select((mesh, detail) => Show(mesh, detail, ShadowMode.Off)).ToArray())];
        // A tall body throws a finer shadow, and a tiny one a shadow as plain as itself.
        shadows = [.. bakedBodies.Select(body => new[] { body.Meshes[SmoothDetails], body.Meshes[^2], body.Meshes[^1] }
            .Select(mesh => Show(mesh, body.Meshes.Length, ShadowMode.Only)).ToArray())];
        all = [.. shown, .. shadows];

        CrowdRenderer Show(BakedMesh mesh, int detail, ShadowMode mode)
        {
            var crowd = new SceneObject(mesh.Mesh.Name, root).Add<CrowdRenderer>();
            Material skin = new(surface, mesh.Mesh.Name);
            skin.Set("_Film", mesh.Poses);
            skin.SetKeyword("SMOOTH", detail < SmoothDetails);
            (crowd.Mesh, crowd.Material, crowd.Shadows) = (mesh.Mesh, skin, mode);
            return crowd;
        }
    }

    /// <summary>Number of bodies shown in each degree of detail.</summary>
    public int[] Census { get; } = new int[DetailHeights.Length + 1];

    /// <summary>Starts a new frame.</summary>
    public void Begin(Camera camera)
    {
        frustum = new(camera.ViewProjection);
        (eye, ahead) = (camera.Transform.Position, camera.Transform.Forward);
        // A graphics card hardly notices finer bodies, so they lose only what its pixels can't show.
        var lines = RenderSettings.IsSoftware ? camera.DetailLines : Screen.Height * camera.DetailScale;
        pixelsPerMetre = lines / (2 * MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2));
        nearHeights.Sort();
        for (var detail = 0; detail < MaxBodies.Length; detail++)
        {
            // In a throng, only as many bodies as are allowed reach the required height.
            var (most, tall) = MaxBodies[detail];
            requiredHeights[detail] =
                nearHeights.Count > most ? Math.Clamp(nearHeights[^most], DetailHeights[detail], tall) : DetailHeights[detail];
        }
        nearHeights.Clear();
        foreach (var kind in all)
            foreach (var crowd in kind) crowd.Clear();
        Array.Clear(bounds);
        Array.Clear(Census);
    }

    /// <summary>Adds a body to the frame if it, or its shadow, can be seen.</summary>
    /// <param name="body">Index of the baked body.</param>
    /// <param name="turn">Radians from z towards x that the body faces.</param>
    /// <param name="livery">Its side's dye, packed by <see cref="Figures.Livery.Pack"/>.</param>
    public void Show(int body, Vector3 place, float turn, float size, float livery, ref ShownPose pose)
    {
        var height = bakedBodies[body].Height * size;
        var box = Bounds.Around(place + new Vector3(0, height / 2, 0), new(height * 1.3f, height * 1.2f, height * 1.3f));
        if (!frustum.Touches(box.Grown(height * ShadowReach))) return;

        var (row, next, share) = pose.Read(bakedBodies[body]);
        var (sin, cos) = MathF.SinCos(turn);
        // The matrix places the body. Its fourth column, which that leaves free, tells the shader two rows of poses, the dye and the light.
        Matrix4x4 instance = new(
            cos * size, 0, -sin * size, share < .5f ? row : next, 0, size, 0, next,
            sin * size, 0, cos * size, livery, place.X, place.Y, place.Z, pose.Light);
        var pixelHeight = height * pixelsPerMetre / MathF.Max(Vector3.Dot(place - eye, ahead), 1);
        var shadowDetail = pixelHeight > DetailHeights[0] ? 0 : pixelHeight > DetailHeights[^1] ? 1 : 2;
        shadows[body][shadowDetail].Add(instance);
        bounds[body] = bounds[body].With(box);
        if (!frustum.Touches(box)) return;

        if (pixelHeight > DetailHeights[MaxBodies.Length - 1]) nearHeights.Add(pixelHeight);
        var detail = 0;
        while (detail < DetailHeights.Length
            && pixelHeight < requiredHeights[detail] * (detail < pose.Detail ? 1 + DetailSlack : 1 - DetailSlack)) detail++;
        pose.Detail = detail;
        Census[detail]++;
        // The fraction tells the shader how far the pose has come from this row to the next.
        if (detail < SmoothDetails) instance.M14 = row + MathF.Min(share, .998f);
        shown[body][detail].Add(instance);
    }

    /// <summary>Ends the frame, and tells each mesh the box around all of its bodies.</summary>
    public void End()
    {
        for (var kind = 0; kind < bakedBodies.Length; kind++)
        {
            foreach (var crowd in shown[kind]) crowd.Around = bounds[kind];
            foreach (var crowd in shadows[kind]) crowd.Around = bounds[kind];
        }
    }
}
