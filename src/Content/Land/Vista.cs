using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Land;

/// <summary>
/// The mountain valley around an arena, seen from its middle: land that falls away, a valley floor, painted ranges one behind the
/// other, two peaks, clouds and bands of mist. Bearings run from z towards x. Layers without a painting are left out.
/// </summary>
public sealed class Vista(Material ridge, Material? mist, Func<string, Texture?> painting)
{
    /// <summary>Metres that a camera's far plane needs to show all of the valley.</summary>
    public const float FarPlane = 1700;

    private const float EyeHeight = PanoramaPainter.EyeHeight, Elbrus = Mountains.ElbrusBearing, Kazbek = Mountains.KazbekBearing;

    /// <summary>Degrees that a flat piece of a painted band, or of the valley floor, spans.</summary>
    private const float ColumnDegrees = 3.75f;

    /// <summary>Number of flat pieces in a ring of land or mist.</summary>
    private const int Segments = 240;

    /// <summary>Height of the lower edge of the bands of mist, far below the arena.</summary>
    private const float MistDepth = -320;

    /// <summary>Metres from the middle to the ridges before which mist hangs. The nearest ridge has none.</summary>
    private static readonly float[] MistRadii = [140, 230, 340, 480];

    /// <summary>Degrees below the horizon of the mist's upper edge, for each ridge.</summary>
    private static readonly float[] MistAngles = [8.6f, 7, 5.6f, 4.6f];

    /// <summary>Metres from the middle to the rings of the land that falls away.</summary>
    private static readonly float[] SkirtRadii = [Disc.SkirtRadius, 50, 72, 105, 135];

    /// <summary>Height of each of these rings.</summary>
    private static readonly float[] SkirtDepths = [Disc.SkirtHeight, -4, -20, -70, -200];

    private static readonly Vector4 DistantHaze = new(.663f, .722f, .847f, 1);

    private readonly List<VistaPiece> pieces = [];

    /// <summary>Builds all layers. Transparent ones are drawn by their queues, from the farthest to the nearest.</summary>
    public List<VistaPiece> Build()
    {
        AddSkirt();
        AddPanorama("Haze", radius: 1500, turn: 291, default, contrast: 1);
        AddPanorama("Far", 1400, 13, default, 1);
        AddPanorama("Mid", 1300, 190, DistantHaze with { W = .12f }, .95f);
        AddPeak("Elbrus", Elbrus, radius: 1050, Mountains.ElbrusSummit, new(.784f, .839f, .933f, .17f), contrast: .9f);
        AddPeak("Kazbek", Kazbek, 950, Mountains.KazbekSummit, default, 1);
        const float near = 180;
        // The heights at which -3° and 15° are seen, the edges of the hills' painting.
        if (AddStrip("Panorama_Near", near, from: 0, span: 360, bottom: -4.4334f, top: 53.2309f, start: 323f / 360, queue: 2507,
            DistantHaze with { W = .15f }, contrast: 1, mipBias: 0, floor: null) is { } hills)
        {
            hills.Set("_Foot", new Vector4(.184f, .29f, .243f, .9f));
            hills.Set("_FadeBottom", .06f);
        }
        AddValleyFloor();
        Add("Clouds", Clouds(), new(Shader.Find("Roguelike/VistaCloud")));
        if (mist is not null)
            for (var ring = 1; ring <= 3; ring++) Add($"Mist_{ring}", MistBand(ring), mist);
        return pieces;
    }

    private static Vector3 DirectionOf(float bearing)
    {
        var (sin, cos) = SinCos(bearing * Angles.ToRadians);
        return new(sin, 0, cos);
    }

    /// <summary>Returns the height at which an elevation in degrees is seen at a distance.</summary>
    private static float Rise(float radius, float degrees) => EyeHeight + radius * Tan(degrees * Angles.ToRadians);

    private void Add(string name, Mesh mesh, Material material) => pieces.Add(new(name, mesh, material));

    /// <summary>Adds a range all around. Its painting goes on far below the horizon, so that no gap shows under it.</summary>
    private void AddPanorama(string layer, float radius, float turn, Vector4 haze, float contrast) => AddStrip(
        "Panorama_" + layer, radius, from: 0, span: 360, bottom: Rise(radius, Mountains.RangeLow), top: Rise(radius, Mountains.RangeHigh),
        start: turn / 360, Shader.Solid, haze, contrast, mipBias: 0, floor: Rise(radius, -40));

    /// <summary>Adds a peak around a bearing. Its summit stands a little below its picture's upper edge.</summary>
    private void AddPeak(string peak, float bearing, float radius, float summit, Vector4 haze, float contrast)
    {
        var name = "Hero_" + peak;
        if (painting(name) is not { } picture) return;
        const float foot = Mountains.PeakFoot;
        float bottom = Rise(radius, foot), top = Rise(radius, foot + (summit - foot) / Mountains.SummitShare);
        var span = (top - bottom) * picture.Width / picture.Height / radius * Angles.ToDegrees;
        AddStrip(name, radius, from: bearing - span / 2, span, bottom, top, start: 0, queue: 2506, haze, contrast, mipBias: -.25f, floor: null);
    }

    /// <summary>Adds a painted band on a cylinder, and returns its material, or null if there is no such painting.</summary>
    /// <param name="from">Degrees of the bearing at which the band begins. It spans the given degrees from there.</param>
    /// <param name="start">Share of the painting's width at which the band begins.</param>
    /// <param name="haze">Its alpha tells how much air lies before the band, beyond the day's own haze. The rest of it has no effect.</param>
    /// <param name="contrast">How clearly the painting shows, from 0 to 1.</param>
    /// <param name="mipBias">Mipmap levels by which the painting is coarser than usual; below 0 it is finer.</param>
    /// <param name="floor">Height of the band's lower edge, if that is below its painting.</param>
    private Material? AddStrip(
        string name, float radius, float from, float span, float bottom, float top, float start, int queue, Vector4 haze, float contrast,
        float mipBias, float? floor)
    {
        if (painting(name) is not { } picture) return null;
        var columns = (int)Ceiling(span / ColumnDegrees);
        var points = new Vector3[2 * columns + 2];
        var uvs = new Vector4[points.Length];
        List<int> triangles = [];
        for (var column = 0; column <= columns; column++)
        {
            var place = DirectionOf(from + span * column / columns) * radius;
            var textureX = (float)column / columns + start;

            // The part that is only air isn't drawn.
            var skyline = Mountains.Top(name, textureX - 1f / columns, textureX + 1f / columns);
            (points[2 * column], points[2 * column + 1]) = (place with { Y = floor ?? bottom }, place with { Y = float.Lerp(bottom, top, skyline) });
            uvs[2 * column] = new(textureX, floor is { } depth ? (depth - bottom) / (top - bottom) : 0, 0, 0);
            uvs[2 * column + 1] = new(textureX, skyline, 0, 0);
            if (column < columns)
                triangles.AddRange([2 * column, 2 * column + 1, 2 * column + 2, 2 * column + 1, 2 * column + 3, 2 * column + 2]);
        }
        Material material = new(Shader.Find("Roguelike/VistaPanorama"), name) { Texture = picture, Queue = queue };
        material.Set("_Haze", haze);
        material.Set("_Contrast", contrast);
        material.Set("_MipBias", mipBias);
        if (floor is not null)
        {
            material.SetKeyword("CUT", true);
            (material.Blend, material.Queue) = (BlendMode.Solid, Shader.Solid);
        }
        Add(name, new Mesh(name) { Positions = points, Uv0 = uvs, Triangles = [.. triangles] }.WithBounds(), material);
        return material;
    }

    private void AddSkirt()
    {
        Material skirt = new(ridge);
        skirt.Set("_Color", new Vector4(.4f, .38f, .35f, 1));
        skirt.Set("_SnowHeight", 100000f);
        skirt.Set("_SnowJag", 0f);
        skirt.Set("_FogScale", 1f);
        skirt.Set("_MossAmount", .8f);
        skirt.Set("_LitCap", .24f);
        Add("Skirt", Loft("Skirt", SkirtRadii.Length, SkirtAt), skirt);
    }

    private static Vector3 SkirtAt(int row, float bearing)
    {
        var direction = DirectionOf(bearing);
        if (row == 0) return direction * SkirtRadii[0] + Vector3.UnitY * SkirtDepths[0];
        var noise = Noise.Gradient(13 * row + 4 * direction.Z + 70, 4 * direction.X + 70);
        return direction * (SkirtRadii[row] + (noise - .5f) * 8 * row) + Vector3.UnitY * ((.7f + .6f * noise) * SkirtDepths[row]);
    }

    /// <summary>Builds rings of land from flat triangles that face upwards.</summary>
    private static Mesh Loft(string name, int rows, Func<int, float, Vector3> at)
    {
        List<Vector3> points = [];
        for (var row = 0; row < rows - 1; row++)
            for (var column = 0; column < Segments; column++)
            {
                float here = column * 360f / Segments, next = (column + 1) % Segments * 360f / Segments;
                Vector3 a = at(row, here), b = at(row, next), c = at(row + 1, here), d = at(row + 1, next);
                Facet(a, b, c);
                Facet(b, d, c);
            }
        Mesh loft = new(name) { Positions = [.. points], Triangles = [.. Enumerable.Range(0, points.Count)] };
        return loft.WithNormals().WithBounds();

        void Facet(Vector3 a, Vector3 b, Vector3 c) => points.AddRange(Vector3.Cross(b - a, c - a).Y < 0 ? [a, c, b] : [a, b, c]);
    }

    private void AddValleyFloor()
    {
        Material floor = new(Shader.Find("Valley/Floor"), "ValleyFloor");
        ReadOnlySpan<float> rings = [80, 600, 1700];
        const int spokes = (int)(360 / ColumnDegrees) + 1;
        var points = new Vector3[spokes * 3];
        for (var spoke = 0; spoke < spokes; spoke++)
            for (var ring = 0; ring < 3; ring++) points[spoke * 3 + ring] = DirectionOf(ColumnDegrees * spoke) * rings[ring] - Vector3.UnitY * 20;
        Add("ValleyFloor", new Mesh("ValleyFloor") { Positions = points, Triangles = Columns(spokes) }.WithBounds(), floor);
    }

    /// <summary>Returns triangles between columns of three points each.</summary>
    private static int[] Columns(int columns)
    {
        List<int> triangles = [];
        for (var at = 0; at < (columns - 1) * 3; at += 3)
            for (var row = at; row < at + 2; row++) triangles.AddRange([row, row + 3, row + 1, row + 3, row + 4, row + 1]);
        return [.. triangles];
    }

    /// <summary>Builds the cards of cloud: thin ones all around except before the peaks, two bright banks, and low ones far away.</summary>
    private static Mesh Clouds()
    {
        Dice dice = new(77);
        List<Vector3> points = [];
        List<Vector4> uvs = [], shapes = [], colours = [];
        List<int> triangles = [];
        for (var card = 0; card < 12; card++)
        {
            float bearing = 30 * card + dice.Between(-10, 10), distance = dice.Between(480, 640), proportions = dice.Between(7, 10),
                wide = dice.Between(260, 420);
            if (Abs(Angles.Shortest(bearing, Elbrus)) >= 40 && Abs(Angles.Shortest(bearing, Kazbek)) >= 35)
                Card(bearing, distance, wide, wide / proportions, dice.Between(35, 70), alpha: .3f);
        }
        Card(bearing: 64, distance: 520, width: 320, height: 200, bottom: 80, alpha: 1);
        Card(-90, 640, 320, 200, 80, 1);
        foreach (var bearing in (ReadOnlySpan<float>)[Elbrus, Kazbek, 168, 205])
        {
            // These two numbers aren't needed, but all later clouds would get other shapes without them.
            _ = dice.Next();
            _ = dice.Next();
            Card(bearing, 285, 520, 520f / 14, -2, .7f);
        }
        return new Mesh("Clouds")
        {
            Positions = [.. points], Uv0 = [.. uvs], Uv1 = [.. shapes], Colours = [.. colours], Triangles = [.. triangles],
        }.WithBounds();

        void Card(float bearing, float distance, float width, float height, float bottom, float alpha)
        {
            var direction = DirectionOf(bearing);
            Vector3 centre = direction * distance + Vector3.UnitY * bottom, aside = new Vector3(direction.Z, 0, -direction.X) * (width / 2),
                up = Vector3.UnitY * height;
            Vector4 shape = new(dice.Between(0, 10), width / height, 0, 0);
            var first = points.Count;
            points.AddRange([centre - aside, centre + aside, centre + aside + up, centre - aside + up]);
            uvs.AddRange([default, new(1, 0, 0, 0), new(1, 1, 0, 0), new(0, 1, 0, 0)]);
            shapes.AddRange([shape, shape, shape, shape]);
            for (var corner = 0; corner < 4; corner++) colours.Add(new(1, 1, 1, alpha));
            triangles.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
        }
    }

    private static Mesh MistBand(int ring)
    {
        float radius = MistRadii[ring] - 25, crest = EyeHeight - MistRadii[ring] * Tan(MistAngles[ring] * Angles.ToRadians);
        var points = new Vector3[(Segments + 1) * 3];
        var colours = new Vector4[points.Length];
        for (var column = 0; column <= Segments; column++)
        {
            var direction = DirectionOf(360f * column / Segments);
            var noise = Noise.Gradient(3 * ring + 1.8f * direction.Z, 1.8f * direction.X + 11);
            var lift = (noise - .5f) * 2 * .15f * 18;
            ReadOnlySpan<(float Height, float Alpha)> rows =
                [(crest - 6 + lift, 0), (crest - 24 + lift, .85f * (.55f + .45f * Math.Clamp(noise, 0, 1))), (MistDepth, .85f)];
            for (var row = 0; row < 3; row++)
            {
                points[column * 3 + row] = direction * radius + Vector3.UnitY * rows[row].Height;
                colours[column * 3 + row] = new(1, 1, 1, rows[row].Alpha);
            }
        }
        return new Mesh($"Mist_{ring}") { Positions = points, Colours = colours, Triangles = Columns(Segments + 1) }.WithBounds();
    }
}
