namespace Roguelike.Foes;

/// <summary>The fire on the smith's head, and the sparks that fall from his hands.</summary>
public sealed class SmithFire : Component
{
    protected override void OnStart()
    {
        var head = Transform.Descendant("Head");
        if (head == null) return;
        var height = MathF.Max((head.Position.Y - Transform.Position.Y) / .67f, .5f);
        Vector3 up = Transform.Up * height, right = Transform.Right * height, forward = Transform.Forward * height;
        Light(head, up * .2f, .2f, .3f);
        Light(head, -.05f * up + .07f * forward + .05f * right, .09f, .13f);
        Light(head, -.05f * up + .07f * forward - .05f * right, .09f, .13f);
        foreach (var name in (ReadOnlySpan<string>)["LeftHand", "RightHand"])
        {
            var hand = Transform.Descendant(name);
            if (hand == null) continue;
            var sparks = Burning.MakeSparks(hand, .45f * height);
            sparks.Transform.LocalPosition = default;
            sparks.Play();
        }
        Log.Info($"[Pkharmat] smith fire lit on {Name}: body {height:0.0} m");

        void Light(Transform on, Vector3 offset, float width, float tall)
        {
            var scale = MathF.Max(on.Scale.X, .01f);
            Burning.MakeFlame(on, height * width / scale, height * tall / scale, 3).Transform.Position = on.Position + offset;
        }
    }
}
