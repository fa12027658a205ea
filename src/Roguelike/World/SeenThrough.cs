namespace Roguelike.World;

/// <summary>While a big body hides the hero it thins out, evenly and as a whole, so that one sees him through it.</summary>
[Order(10000)]
public sealed class SeenThrough : Component
{
    /// <summary>The share of him that goes, and how much of it in a second.</summary>
    private const float Most = .8f, Speed = 4;

    /// <summary>How near to the look at the hero a joint hides him, at the eye and at him, and how much earlier that begins.</summary>
    private const float Narrow = .45f, Wide = .8f, Rim = .3f;

    /// <summary>Who stands this near to the hero, as a share of the way from the eye, hides nothing.</summary>
    private const float Beside = .92f;

    private static readonly PropertyId Thinned = "_Thinned", ViewTarget = "_RLViewTarget";

    private readonly List<Renderer> parts = [];
    private SkinnedMeshRenderer? body;
    private float share;

    protected override void OnStart() => body = Owner.GetInChildren<SkinnedMeshRenderer>();

    protected override void OnLateUpdate()
    {
        var wanted = Most * Hides();
        if (share == 0 && wanted == 0) return;
        share += Math.Clamp(wanted - share, -Speed * Clock.Delta, Speed * Clock.Delta);
        parts.Clear();
        Owner.GetAllInChildren(parts);
        foreach (var part in parts)
            if (part.Material is { } worn && worn.Has(Thinned)) part.Write(Thinned, share > 0 ? new(share) : null);
    }

    /// <summary>How far the joint that is most in the way stands in it, 0 to 1.</summary>
    private float Hides()
    {
        var (camera, target) = (Camera.Main, ShaderGlobals.Vector(ViewTarget));
        if (camera == null || target.W == 0 || body == null) return 0;
        var eye = camera.Transform.Position;
        var look = new Vector3(target.X, target.Y, target.Z) - eye;
        var square = look.LengthSquared();
        var most = 0f;
        foreach (var joint in body.Bones)
        {
            var off = joint!.Position - eye;
            var along = Vector3.Dot(off, look) / square;
            if (along is < 0 or > Beside) continue;
            // A man is higher than wide.
            off = (off - along * look) * new Vector3(1, .73f, 1);
            most = MathF.Max(most, 1 - (off.Length() - float.Lerp(Narrow, Wide, along)) / Rim);
        }
        return MathF.Min(most, 1);
    }
}
