using Content.Shaders;

namespace Battlefield.Sky;

/// <summary>Shows the clouds that cling to mountains and lean with the wind. All of them share one mesh of soft billows.</summary>
public sealed class MountainCloudPresentation : Component
{
    /// <summary>Name of each cloud's object.</summary>
    public const string Bank = "Mountain cloud";

    private const int Billows = 44;

    /// <summary>Radians between two billows on their spiral. This is the golden angle, which spreads them evenly.</summary>
    private const float GoldenAngle = 2.4f;

    /// <summary>Half the size of a cloud of full size, and its middle relative to the peak: a little below it.</summary>
    private static readonly Vector3 Extents = new(80, 30, 46), Middle = new(-8, -6, 4);

    private static readonly PropertyId Wind = "_MountainCloudWind";
    private static readonly Vector2[] Corners = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];
    private static readonly Lazy<Mesh> Shared = new(CreateMesh);

    public void Raise(IEnumerable<MountainCloud> banks)
    {
        Material cloud = new(ContentShaders.Find("Varrow/CloudBank"), "Mountain clouds") { Instancing = true };
        foreach (var bank in banks)
        {
            var renderer = new SceneObject(Bank, Transform).Add<MeshRenderer>();
            (renderer.Mesh, renderer.Material, renderer.Shadows, renderer.TakesShadows) = (Shared.Value, cloud, ShadowMode.Off, false);
            renderer.Transform.Position = bank.At;
            renderer.Transform.LocalScale = new(bank.Scale);
        }
    }

    private static Vector3 WindAt(double seconds) =>
        new(-32 * (float)Math.Sin(.075f * seconds), 1.4f * (float)Math.Sin(.041f * seconds), -20 * (float)Math.Cos(.075f * seconds));

    protected override void OnUpdate() => ShaderGlobals.Set(Wind, new Vector4(WindAt(Clock.RealNow), 0));

    private static Mesh CreateMesh()
    {
        Dice dice = new(12);
        Mesh mesh = new("Cloud bank")
        {
            Positions = new Vector3[Billows * 4], Uv0 = new Vector4[Billows * 4], Triangles = new int[Billows * 6],
            Bounds = new(-Extents * 1.6f, Extents * 1.6f),
        };
        for (var i = 0; i < Billows; i++)
        {
            var (sin, cos) = MathF.SinCos(i * GoldenAngle);
            var radius = MathF.Sqrt((i + .5f) / Billows);
            var at = Middle + new Vector3(cos * radius * .95f, (dice.Next() - .5f) * (1.2f - radius), sin * radius * .9f) * Extents;
            var size = dice.Between(24, 40) * (1.1f - .35f * radius);
            var variation = dice.Next();
            for (var corner = 0; corner < 4; corner++)
                (mesh.Positions[i * 4 + corner], mesh.Uv0[i * 4 + corner]) = (at, new(Corners[corner], size, variation));
            ReadOnlySpan<int> triangles = [0, 1, 2, 0, 2, 3];
            for (var vertex = 0; vertex < 6; vertex++) mesh.Triangles[i * 6 + vertex] = i * 4 + triangles[vertex];
        }
        return mesh;
    }
}
