using System.Numerics;
using Engine;
using Engine.Desktop;
using Engine.Graphics;
using Engine.Numerics;

namespace Bench;

/// <summary>Measures the drawing of 100,000 triangles at 1280 × 720: bare, with sun, shadows and fog, and with all effects.</summary>
internal static class SceneBench
{
    private const string Bare = """
        #pragma name Bare
        #ifdef VERTEX
        out vec3 colour;
        void main() {
            colour = paint.rgb;
            gl_Position = toScreen * vec4(inWorld(place), 1);
        }
        #else
        in vec3 colour;
        void main() { pixel = vec4(colour, 1); }
        #endif
        """;

    public static void Run()
    {
        using DesktopWindow window = new("Bench", 1280, 720, offscreen: true);
        List<MeshRenderer> things = [.. Land(), .. Stones()];
        var mover = Put(Primitives.Capsule, new(0, 1, 4));
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = new(0, 5, -12);
        camera.Transform.Rotation = Quaternion.CreateFromYawPitchRoll(0, .25f, 0);
        var sun = new SceneObject("Sun").Add<Light>();
        (sun.IsSun, sun.Colour) = (true, new(1, .7f, .42f));
        sun.Transform.Rotation = Quaternion.CreateFromYawPitchRoll(2.2f, .35f, 0);
        (camera.Effects, camera.SmoothEdges, camera.Clear) = (false, false, ClearMode.Colour);

        var quality = RenderSettings.Quality;
        RenderSettings.FogDensity = .0044f;
        Material bare = new(new Shader(Bare)), lit = new(Shader.Find("Standard"));
        List<double>[] rounds = [[], [], []];

        // The three variants take turns, so that other work on the machine disturbs all of them alike.
        for (var round = 0; round < 12; round++)
        {
            Wear(bare);
            RenderSettings.Quality = quality with { ShadowDistance = 0, Scale = 1 };
            rounds[0].Add(Frames());
            Wear(lit);
            RenderSettings.Quality = quality;
            rounds[1].Add(Frames());
            (camera.Effects, camera.SmoothEdges) = (true, true);
            rounds[2].Add(Frames());
            (camera.Effects, camera.SmoothEdges) = (false, false);
        }
        Console.WriteLine($"  {window.Work.Triangles:N0} triangles, {window.Work.Draws} draws");
        var (plain, full) = (Summary(rounds[0]), Summary(rounds[1]));
        Measure.Print("bare", plain);
        Measure.Print("sun, shadows and fog", full);
        Measure.Print("the same, finished", Summary(rounds[2]));
        var ratios = rounds[1].Zip(rounds[0], static (lit, bare) => lit / bare).Order().ToArray();
        Console.WriteLine($"  {"lit against bare",-40} {ratios[ratios.Length / 2]:0.00} times as long");

        void Wear(Material material)
        {
            foreach (var thing in things) thing.Material = material;
            mover.Material = material;
        }

        double Frames()
        {
            for (var i = 0; i < 3; i++) Frame();
            return Measure.Times(15, Frame).Middle;
        }

        void Frame()
        {
            mover.Transform.Position += new Vector3(.02f, 0, 0);
            window.Step();
            window.Finish();
        }
    }

    private static (double Best, double Middle) Summary(List<double> rounds) =>
        (rounds.Min(), rounds.Order().ElementAt(rounds.Count / 2));

    private static MeshRenderer Put(Mesh mesh, Vector3 place)
    {
        var thing = new SceneObject(mesh.Name).Add<MeshRenderer>();
        thing.Mesh = mesh;
        thing.Transform.Position = place;
        return thing;
    }

    /// <summary>Adds sixteen hilly squares with 40,000 triangles.</summary>
    private static IEnumerable<MeshRenderer> Land()
    {
        const int Cells = 35;
        for (var square = 0; square < 16; square++)
        {
            var corners = new Vector3[(Cells + 1) * (Cells + 1)];
            Mesh mesh = new("Land") { Positions = corners, Triangles = new int[Cells * Cells * 6] };
            var corner = new Vector2(square % 4 - 2, square / 4 - 1) * 12;
            for (var i = 0; i < mesh.Positions.Length; i++)
            {
                var at = corner + new Vector2(i % (Cells + 1), i / (Cells + 1)) * 12 / Cells;
                mesh.Positions[i] = new(at.X, Noise.Layered(at.X * .2f + 50, at.Y * .2f + 50, 4) * 1.5f - 1, at.Y);
            }
            for (int cell = 0, at = 0; cell < Cells * Cells; cell++)
            {
                var first = cell / Cells * (Cells + 1) + cell % Cells;
                foreach (var step in (int[])[0, Cells + 1, 1, 1, Cells + 1, Cells + 2]) mesh.Triangles[at++] = first + step;
            }
            yield return Put(mesh.WithBounds().WithNormals(), default);
        }
    }

    /// <summary>Adds round stones with 60,000 triangles.</summary>
    private static IEnumerable<MeshRenderer> Stones()
    {
        Dice dice = new(1);
        for (var i = 0; i < 114; i++) yield return Put(Primitives.Sphere, new(dice.Between(-12, 12), 0, dice.Between(-4, 30)));
    }
}
