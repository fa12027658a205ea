namespace Roguelike.Run;

public sealed partial class RewardChest
{
    private const float NearEnough = 6, OtherArena = 45, InView = 40, Behind = 130;

    /// <summary>The open hoard that nobody has gone to yet; kinsmen look there.</summary>
    public static RewardChest? Waiting { get; private set; }

    protected override void OnDestroy()
    {
        if (Waiting == this) Waiting = null;
    }

    /// <summary>Where a hoard is that the player doesn't see, from where he looks; null while he sees it.</summary>
    internal static string? Call(Vector3 looks, Vector3 toHoard)
    {
        var aside = Angles.Signed(looks with { Y = 0 }, toHoard with { Y = 0 }, Vector3.UnitY);
        return MathF.Abs(aside) < InView ? null
            : MathF.Abs(aside) > Behind ? "The hoard waits behind you"
            : aside < 0 ? "The hoard waits on your left" : "The hoard waits on your right";
    }

    /// <summary>Its light shows it only to who looks that way, so this machine's player is told until he has been near.</summary>
    private IEnumerator<Wait> CallThePlayer()
    {
        Waiting = this;
        yield return Wait.Seconds(3);
        var game = Find.First<RoguelikeGameController>();
        while (!opened && game != null && game.Hero != null && Camera.Main is var view && view != null)
        {
            var way = (Transform.Position - game.Hero.Transform.Position) with { Y = 0 };
            if (way.Length() is < NearEnough or > OtherArena) yield break;
            if (Call(view.Transform.Forward, way) is { } call) Herald.Tell(call, 2.5f);
            yield return Wait.Seconds(4);
        }
    }
}
