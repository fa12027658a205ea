using Content.Rigging;

namespace Roguelike.Feel;

/// <summary>
/// Keeps the skirt of a long coat off the legs without simulating cloth: two panels, hinged at the hips, swing just far enough to
/// clear knees and feet. Bodies whose coats hang as cloth don't need it.
/// </summary>
[OnlyOne]
[Order(50)]
public sealed partial class CoatSkirt : Component
{
    private Transform? hips, front, back;
    private Transform[] knees = [], feet = [];
    private Vector3 centre, down, forward, axis;
    private float hemDepth, frontFlare, backFlare;

    protected override void OnStart()
    {
        if (Owner.GetInChildren<HangingCloth>() != null)
        {
            Enabled = false;
            return;
        }
        var skin = Owner.GetInChildren<SkinnedMeshRenderer>();
        if (skin != null && skin.Mesh is { Readable: true } && Build(skin)) return;
        Log.Warning($"[Roguelike] coat skirt: not fitted on {Name}");
        Enabled = false;
    }

    protected override void OnLateUpdate()
    {
        if (hips == null || front == null || back == null) return;
        float least = 0, most = 0;
        var toHips = hips.ToLocal;
        for (var side = 0; side < 2; side++)
        {
            var knee = Vector3.Transform(knees[side].Position, toHips) - centre;
            var foot = Vector3.Transform(feet[side].Position, toHips) - centre;
            float kneeDepth = Vector3.Dot(knee, down), footDepth = Vector3.Dot(foot, down);
            // Only as much of the leg counts as the coat covers.
            if (footDepth > hemDepth && kneeDepth < hemDepth)
                foot = Vector3.Lerp(knee, foot, Math.Clamp((hemDepth - kneeDepth) / (footDepth - kneeDepth), 0, 1));
            Reach(knee);
            Reach(foot);
        }
        front.LocalRotation = Turns.About(axis, MathF.Max(0, most - frontFlare));
        back.LocalRotation = Turns.About(axis, MathF.Min(0, least + backFlare));

        void Reach(Vector3 point)
        {
            var angle = MathF.Atan2(Vector3.Dot(point, forward), Vector3.Dot(point, down)) * Angles.ToDegrees;
            (least, most) = (MathF.Min(least, angle), MathF.Max(most, angle));
        }
    }
}
