using System.Numerics;
using Content.Armies;

namespace Harness.Gallery;

/// <summary>An arrow or a stone that flies to a foe.</summary>
internal sealed class Arrow : Component
{
    private Vector3 start, end;
    private float flightSeconds;
    private double startedAt;

    public static void Loose(ArmyView army, FighterKind shooter, Vector3 start, Transform target)
    {
        var arrow = new SceneObject("Arrow").Add<Arrow>();
        (arrow.start, arrow.end, arrow.startedAt) = (start, target.Position + new Vector3(0, 1, 0), Clock.Now);
        arrow.flightSeconds = Vector3.Distance(start, arrow.end) / 17;
        arrow.Transform.Position = start;
        army.Track(arrow.Transform, shooter == FighterKind.Archer ? MissileKind.Arrow : MissileKind.Stone);
    }

    protected override void OnUpdate()
    {
        var progress = (float)(Clock.Now - startedAt) / flightSeconds;
        if (progress >= 1) Owner.Destroy();
        else Transform.Position = Vector3.Lerp(start, end, progress)
            + new Vector3(0, Vector3.Distance(start, end) * .6f * progress * (1 - progress), 0);
    }
}
