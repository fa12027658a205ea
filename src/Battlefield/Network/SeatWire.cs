using Application.Abilities;
using Battlefield.Match;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>
/// Tells a player which village he leads and how long his abilities are still cooling down, and gives him control of that village.
/// </summary>
[OnlyOne]
public sealed class SeatWire : NetworkBehaviour
{
    private readonly Synced<int> place;
    private readonly Synced<int>[] secondsLeft;
    private readonly double[] readyAt = new double[AbilityCatalog.All.Count];

    public SeatWire()
    {
        place = Share(-1);
        secondsLeft = [.. AbilityCatalog.All.Select((_, ability) => Share(0, (_, left) => readyAt[ability] = SceneSimulation.Time(this) + left))];
    }

    /// <summary>The player's place in the match, counted from 0. The host sets it before he shows the seat.</summary>
    public int Place
    {
        get => place.Value;
        set => place.Value = value;
    }

    public IEnumerable<AbilityCooldownReadModel> Cooldowns => AbilityCatalog.All.Select((ability, at) =>
    {
        var remaining = Math.Max(readyAt[at] - SceneSimulation.Time(this), 0);
        return new AbilityCooldownReadModel(ability.Id, ability.CooldownSeconds, remaining, remaining / ability.CooldownSeconds, remaining <= 0);
    });

    /// <summary>
    /// Sends the cooldowns to the player; only called on the host. Whole seconds are enough, since both machines count them down.
    /// </summary>
    public void Show(IReadOnlyList<AbilityCooldownReadModel> cooldowns)
    {
        for (var at = 0; at < secondsLeft.Length; at++) secondsLeft[at].Value = (int)Math.Ceiling(cooldowns[at].RemainingCooldownSeconds);
    }

    /// <summary>Gives the player his village. Any earlier, the interface would have to show itself in the frame in which it is built.</summary>
    protected override void OnStart()
    {
        if (!Identity.IsMine) return;
        if (Owner.Scene.First<MatchGuest>().OrNull() is { } guest) guest.TakeSeat(this);
        var hand = Owner.Scene.First<Commander>()!;
        if (hand.LocalVillage == null) hand.BindVillage(Owner.Scene.First<ArenaMatch>()!.Villages[Place]);
    }
}
