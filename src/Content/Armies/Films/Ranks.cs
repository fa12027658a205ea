using System.Numerics;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Armies.Films;

/// <summary>
/// Shows hundreds of bodies with a few calls: one for each kind and degree of detail. Their shadows come from films of their own.
/// </summary>
public sealed class Ranks
{
    /// <summary>
    /// A body taller than this on the screen, in pixels, is shown in that degree of detail; a smaller one in the last.
    /// </summary>
    private static readonly float[] Steps = [140, 110, 62, 30, 18, 13];

    /// <summary>
    /// Where more than so many are tall enough for one of the first degrees, the smaller of them step back to the next, up to a height
    /// in pixels: in a throng nobody looks at each.
    /// </summary>
    private static readonly (int Most, float Tall)[] Throngs = [(12, 190), (40, 140), (40, 86)];

    /// <summary>How far beyond a step a body keeps its detail, so that it doesn't flicker between two.</summary>
    private const float Slack = .08f;

    /// <summary>So many degrees slide from pose to pose; further off they jump, which nobody sees.</summary>
    private const int Smooth = 3;

    /// <summary>How many times its height an evening shadow reaches into the picture.</summary>
    private const float LongShadow = 2.5f;

    private readonly Reel[] reels;
    private readonly CrowdRenderer[][] shown, shadows, all;
    private readonly Bounds[] around;
    private Frustum frustum;
    private Vector3 eye, ahead;
    private readonly List<float> close = [];
    private readonly float[] steps = [.. Steps];
    private float pixels;

    public Ranks(Reel[] reels, Transform under)
    {
        this.reels = reels;
        around = new Bounds[reels.Length];
        var root = new SceneObject("Ranks", under).Transform;
        var surface = ContentShaders.Find("Varrow/Crowd");
        shown = [.. reels.Select(reel => reel.Films.Select((film, detail) => Show(film, detail, ShadowMode.Off)).ToArray())];
        // Somebody tall throws a finer shadow, somebody tiny one that is as plain as he is.
        shadows = [.. reels.Select(reel => new[] { reel.Films[Smooth], reel.Films[^2], reel.Films[^1] }
            .Select(film => Show(film, reel.Films.Length, ShadowMode.Only)).ToArray())];
        all = [.. shown, .. shadows];

        CrowdRenderer Show(Film film, int detail, ShadowMode mode)
        {
            var crowd = new SceneObject(film.Mesh.Name, root).Add<CrowdRenderer>();
            Material skin = new(surface, film.Mesh.Name);
            skin.Set("_Film", film.Poses);
            skin.Switch("SMOOTH", detail < Smooth);
            (crowd.Mesh, crowd.Material, crowd.Shadows) = (film.Mesh, skin, mode);
            return crowd;
        }
    }

    /// <summary>How many bodies each degree of detail shows.</summary>
    public int[] Census { get; } = new int[Steps.Length + 1];

    /// <summary>Begins a picture anew.</summary>
    public void Begin(Camera camera)
    {
        frustum = new(camera.ToPicture);
        (eye, ahead) = (camera.Transform.Position, camera.Transform.Forward);
        pixels = camera.Lines / (2 * MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2));
        close.Sort();
        for (var detail = 0; detail < Throngs.Length; detail++)
        {
            var (most, tall) = Throngs[detail];
            steps[detail] = close.Count > most ? Math.Clamp(close[^most], Steps[detail], tall) : Steps[detail];
        }
        close.Clear();
        foreach (var kind in all)
            foreach (var crowd in kind) crowd.Clear();
        Array.Clear(around);
        Array.Clear(Census);
    }

    /// <summary>Adds a body to the picture if it, or its shadow, can be seen.</summary>
    /// <param name="turn">The way it faces, in radians from z to x.</param>
    /// <param name="livery">Its side's dye, packed.</param>
    public void Show(int reel, Vector3 place, float turn, float size, float livery, ref Appearance look)
    {
        var height = reels[reel].Height * size;
        var box = Bounds.Around(place + new Vector3(0, height / 2, 0), new(height * 1.3f, height * 1.2f, height * 1.3f));
        if (!frustum.Touches(box.Grown(height * LongShadow))) return;

        var (row, next, share) = look.Read(reels[reel]);
        var (sin, cos) = MathF.SinCos(turn);
        Matrix4x4 copy = new(
            cos * size, 0, -sin * size, share < .5f ? row : next, 0, size, 0, next,
            sin * size, 0, cos * size, livery, place.X, place.Y, place.Z, look.Light);
        var tall = height * pixels / MathF.Max(Vector3.Dot(place - eye, ahead), 1);
        shadows[reel][tall > Steps[0] ? 0 : tall > Steps[^1] ? 1 : 2].Add(copy);
        around[reel] = around[reel].With(box);
        if (!frustum.Touches(box)) return;

        if (tall > Steps[Throngs.Length - 1]) close.Add(tall);
        var detail = 0;
        while (detail < Steps.Length && tall < steps[detail] * (detail < look.Detail ? 1 + Slack : 1 - Slack)) detail++;
        look.Detail = detail;
        Census[detail]++;
        if (detail < Smooth) copy.M14 = row + MathF.Min(share, .998f);
        shown[reel][detail].Add(copy);
    }

    public void End()
    {
        for (var kind = 0; kind < reels.Length; kind++)
        {
            foreach (var crowd in shown[kind]) crowd.Around = around[kind];
            foreach (var crowd in shadows[kind]) crowd.Around = around[kind];
        }
    }
}
