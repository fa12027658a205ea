namespace Roguelike.Foes;

/// <summary>A cone of flames on the ground before whoever breathes it.</summary>
[Order(9000)]
public sealed class FireBreathFx : Component
{
    private Transform? giant;

    public static void Show(Transform giant, float seconds)
    {
        var breath = new SceneObject("FireBreath").Add<FireBreathFx>();
        breath.giant = giant;
        breath.OnLateUpdate();
        for (var row = 0; row < 4; row++)
        {
            var ahead = 2.5f + 2 * row;
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                Burning.MakeFlame(breath.Transform, 1.2f + .65f * row, 1.6f + .3f * row, 3).Transform.LocalPosition =
                    new(side * ahead * .26f, .1f, ahead);
        }
        breath.Owner.Destroy(seconds);
    }

    protected override void OnLateUpdate()
    {
        if (giant == null)
        {
            Owner.Destroy();
            return;
        }
        var forward = giant.Forward with { Y = 0 };
        Transform.Place(giant.Position with { Y = 0 }, Turns.Look(forward.LengthSquared() > .01f ? forward : Vector3.UnitZ));
    }
}
