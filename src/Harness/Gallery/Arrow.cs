using System.Numerics;
using Content.Armies;

namespace Harness.Gallery;

/// <summary>An arrow or a stone that flies to a foe.</summary>
internal sealed class Arrow : Component
{
    private Vector3 from, to;
    private float seconds;
    private double left;

    public static void Loose(ArmyView army, FighterKind shooter, Vector3 from, Transform target)
    {
        var arrow = new SceneObject("Arrow").Add<Arrow>();
        (arrow.from, arrow.to, arrow.left) = (from, target.Position + new Vector3(0, 1, 0), Clock.Now);
        arrow.seconds = Vector3.Distance(from, arrow.to) / 17;
        arrow.Transform.Position = from;
        army.Track(arrow.Transform, shooter == FighterKind.Archer ? MissileKind.Arrow : MissileKind.Stone);
    }

    protected override void OnUpdate()
    {
        var share = (float)(Clock.Now - left) / seconds;
        if (share >= 1) Owner.Destroy();
        else Transform.Position = Vector3.Lerp(from, to, share)
            + new Vector3(0, Vector3.Distance(from, to) * .6f * share * (1 - share), 0);
    }
}
