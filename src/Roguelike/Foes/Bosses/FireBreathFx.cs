namespace Roguelike.Foes;

/// <summary>A cone of fire from a giant's mouth to the ground in front of him.</summary>
[Order(9000)]
public sealed class FireBreathFx : Component
{
    private const float Reach = 8.5f;

    private static readonly float[] StreamYaws = [-25, -13, 0, 13, 25];

    private static Material? blown;

    private readonly Transform[] streams = new Transform[StreamYaws.Length];
    private Transform? giant, head;
    private HealthComponent? life;
    private Light shine = null!;

    public static void Show(Transform giant, float seconds)
    {
        var breath = new SceneObject("FireBreath").Add<FireBreathFx>();
        (breath.giant, breath.head, breath.life) = (giant, giant.Descendant("Head"), giant.Get<HealthComponent>());
        breath.Light();
        breath.OnLateUpdate();
        JuiceKit.AttachLoop(breath.Owner, LoopKind.Blaze, .8f, 1);
        breath.Owner.Destroy(seconds);
    }

    protected override void OnLateUpdate()
    {
        if (giant == null || life != null && life.IsDead)
        {
            Owner.Destroy();
            return;
        }
        var forward = Ground.Heading(giant.Forward, Vector3.UnitZ);
        var foot = Ground.Flat(giant.Position);
        Transform.Place(foot, Rotations.Look(forward));
        var mouth = (head != null ? head.Position : foot + Vector3.UnitY * 3) + forward * .5f;
        for (var i = 0; i < streams.Length; i++)
        {
            var way = Vector3.Transform(forward, Rotations.About(Vector3.UnitY, StreamYaws[i]));
            FireStream.Lay(streams[i], mouth, foot + way * Reach + Vector3.UnitY * .3f, 3.4f);
        }
        shine.Transform.Position = foot + forward * 5 + Vector3.UnitY * 1.5f;
    }

    /// <summary>Adds the flames. Those on the ground stand along the cone's edges, so that heroes between them stay visible.</summary>
    private void Light()
    {
        var fire = blown ??= FireStream.StreamMaterial(.3f);
        for (var i = 0; i < streams.Length; i++) streams[i] = FireStream.Card("Stream", fire, Transform);
        for (var row = 0; row < 4; row++)
        {
            var ahead = 2.5f + 2 * row;
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                Burning.MakeFlame(Transform, .7f + .2f * row, 1.2f + .35f * row, 2).Transform.LocalPosition =
                    new(side * ahead * .5f, -.05f, ahead);
        }
        shine = new SceneObject("Shine", Transform).Add<Light>();
        (shine.Colour, shine.Intensity, shine.Range) = (new(1, .55f, .2f), 3, 12);
    }
}
