namespace Roguelike.Run;

public sealed partial class RewardChest
{
    /// <summary>Metres within which a player is told to step up to the hoard, instead of its direction.</summary>
    private const float HintDistance = 6;

    /// <summary>Metres beyond which a player must be in another arena, so that the hoard no longer calls him.</summary>
    private const float OtherArena = 45;

    /// <summary>The open hoard to which no hero has gone yet. Kinsmen look at it.</summary>
    public static RewardChest? Waiting { get; private set; }

    protected override void OnDestroy()
    {
        if (Waiting == this) Waiting = null;
    }

    /// <summary>
    /// Tells the player where the hoard lies and that he must step up to it. Its light is seen only by a player who looks that way, and
    /// doesn't show how near he has to come.
    /// </summary>
    private IEnumerator<Wait> HintAtHoard()
    {
        Waiting = this;
        yield return Wait.Seconds(3);
        var game = Find.First<RoguelikeGameController>();
        while (OffsetFromHero(game) is { } offset && offset.Length() <= OtherArena)
        {
            if (offset.Length() < HintDistance) NewsFeed.Tell("Step up to the hoard", 2.5f);
            else NewsFeed.Tell(new News.SideHint("The hoard waits", () => FindSide(game), 2.5f));
            yield return Wait.Seconds(4);
        }
        // A player who went on without the hoard is shown the way in the next arena.
        if (Waiting == this) Waiting = null;
    }

    private string? FindSide(RoguelikeGameController? game) => OffsetFromHero(game) is null ? null : DirectionHint.Of(Transform.Position);

    /// <summary>Returns the way from the hero to the hoard, or null if it is open already or there is no hero.</summary>
    private Vector3? OffsetFromHero(RoguelikeGameController? game) =>
        this == null || opened || game == null || game.Hero == null ? null : Ground.Flat(Transform.Position - game.Hero.Transform.Position);
}
