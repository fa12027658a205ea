namespace Roguelike.Foes;

/// <summary>A cone of fire from a giant's mouth to the ground in front of him.</summary>
[Order(9000)]
public sealed class FireBreathFx : Component
{
    /// <summary>Metres from the giant at which the streams meet the ground.</summary>
    private const float Reach = 8.5f;

    /// <summary>Degrees between the giant's facing and each stream.</summary>
    private static readonly float[] StreamYaws = [-25, -13, 0, 13, 25];

    private static Material? streamMaterial;

    private readonly Transform[] streams = new Transform[StreamYaws.Length];
    private Transform? giant, head;
    private HealthComponent? health;
    private Light glowLight = null!;

    public static void Show(Transform giant, float seconds)
    {
        var breath = new SceneObject("FireBreath").Add<FireBreathFx>();
        (breath.giant, breath.head, breath.health) = (giant, giant.Descendant("Head"), giant.Get<HealthComponent>());
        breath.AddFlames();
        breath.OnLateUpdate();
        JuiceKit.AttachLoop(breath.Owner, LoopKind.Blaze, .8f, 1);
        breath.Owner.Destroy(seconds);
    }

    protected override void OnLateUpdate()
    {
        if (giant == null || health != null && health.IsDead)
        {
            Owner.Destroy();
            return;
        }
        var forward = Ground.Heading(giant.Forward, Vector3.UnitZ);
        var feet = Ground.Flat(giant.Position);
        Transform.Place(feet, Rotations.Look(forward));
        var mouth = (head != null ? head.Position : feet + Vector3.UnitY * 3) + forward * .5f;
        for (var i = 0; i < streams.Length; i++)
        {
            var direction = Vector3.Transform(forward, Rotations.About(Vector3.UnitY, StreamYaws[i]));
            FireStream.Stretch(streams[i], mouth, feet + direction * Reach + Vector3.UnitY * .3f, width: 3.4f);
        }
        glowLight.Transform.Position = feet + forward * 5 + Vector3.UnitY * 1.5f;
    }

    /// <summary>Adds the flames. Those on the ground stand along the cone's edges, so that heroes between them stay visible.</summary>
    private void AddFlames()
    {
        var fire = streamMaterial ??= FireStream.StreamMaterial(.3f);
        for (var i = 0; i < streams.Length; i++) streams[i] = FireStream.Card("Stream", fire, Transform);
        for (var row = 0; row < 4; row++)
        {
            var ahead = 2.5f + 2 * row;
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                Burning.MakeFlame(Transform, .7f + .2f * row, 1.2f + .35f * row, 2).Transform.LocalPosition =
                    new(side * ahead * .5f, -.05f, ahead);
        }
        glowLight = new SceneObject("Shine", Transform).Add<Light>();
        (glowLight.Colour, glowLight.Intensity, glowLight.Range) = (new(1, .55f, .2f), 3, 12);
    }
}
