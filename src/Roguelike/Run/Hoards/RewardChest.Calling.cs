namespace Roguelike.Run;

public sealed partial class RewardChest
{
    private const float NearEnough = 6, OtherArena = 45;

    /// <summary>The open hoard that nobody has gone to yet; kinsmen look there.</summary>
    public static RewardChest? Waiting { get; private set; }

    protected override void OnDestroy()
    {
        if (Waiting == this) Waiting = null;
    }

    /// <summary>Its light shows it only to who looks that way, and nobody sees how near he has to come: the player is told.</summary>
    private IEnumerator<Wait> CallThePlayer()
    {
        Waiting = this;
        yield return Wait.Seconds(3);
        var game = Find.First<RoguelikeGameController>();
        while (WayFrom(game) is { } way && way.Length() <= OtherArena)
        {
            if (way.Length() < NearEnough) Herald.Tell("Step up to the hoard", 2.5f);
            else Herald.Tell(new News.Way("The hoard waits", () => Side(game), 2.5f));
            yield return Wait.Seconds(4);
        }
        // Whoever went on without it is shown the way in the next arena.
        if (Waiting == this) Waiting = null;
    }

    private string? Side(RoguelikeGameController? game) => WayFrom(game) is { } way ? Bearing.Of(way) : null;

    /// <summary>None once there is nobody to be called, or nothing to call him for.</summary>
    private Vector3? WayFrom(RoguelikeGameController? game) =>
        this == null || opened || game == null || game.Hero == null ? null : Ground.Flat(Transform.Position - game.Hero.Transform.Position);
}
