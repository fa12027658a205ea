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

    /// <summary>Its light shows it only to who looks that way, so this machine's player is told until he has been near.</summary>
    private IEnumerator<Wait> CallThePlayer()
    {
        Waiting = this;
        yield return Wait.Seconds(3);
        var game = Find.First<RoguelikeGameController>();
        while (!opened && game != null && game.Hero != null && Camera.Main is var view && view != null)
        {
            var way = Ground.Flat(Transform.Position - game.Hero.Transform.Position);
            if (way.Length() is < NearEnough or > OtherArena) yield break;
            if (Bearing.Of(view.Transform.Forward, way) is { } side) Herald.Tell($"The hoard waits {side}", 2.5f);
            yield return Wait.Seconds(4);
        }
    }
}
