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
    private readonly Synced<float>[] secondsLeft;

    /// <summary>When each ability is ready again, in the match's time. Only the player's machine knows it.</summary>
    private readonly double[] readyAt = new double[AbilityCatalog.All.Count];

    public SeatWire()
    {
        place = Share(-1);
        secondsLeft = [.. AbilityCatalog.All.Select((_, index) => Share(0f, (_, seconds) => NoteCooldown(index, seconds)))];
    }

    /// <summary>The player's place in the match, counted from 0. The host sets it before he shows the seat.</summary>
    public int Place
    {
        get => place.Value;
        set => place.Value = value;
    }

    public IEnumerable<AbilityCooldownReadModel> Cooldowns => AbilityCatalog.All.Select((ability, index) =>
    {
        var remaining = Math.Max(readyAt[index] - SceneSimulation.Time(this), 0);
        return new AbilityCooldownReadModel(ability.Id, ability.CooldownSeconds, remaining, remaining / ability.CooldownSeconds, remaining <= 0);
    });

    /// <summary>
    /// Sends the cooldowns to the player; only called on the host. In between his own machine counts them down, so that rounded values would
    /// make the numbers on his screen jump.
    /// </summary>
    public void Show(IReadOnlyList<AbilityCooldownReadModel> cooldowns)
    {
        for (var i = 0; i < secondsLeft.Length; i++) secondsLeft[i].Value = (float)cooldowns[i].RemainingCooldownSeconds;
    }

    /// <summary>
    /// Gives the player his village, which opens the interface of the battle, and selects a rival's village as the goal of his warriors. The
    /// interface is built in the frame in which the seat arrives, so this waits for the next one.
    /// </summary>
    protected override void OnStart()
    {
        if (!Identity.IsMine) return;
        if (Owner.Scene.First<MatchGuest>().OrNull() is { } guest) guest.TakeSeat(this);
        var commander = Owner.Scene.First<Commander>()!;
        if (commander.LocalVillage != null) return;
        var match = Owner.Scene.First<ArenaMatch>()!;
        commander.BindVillage(match.Villages[Place]);
        match.SelectDefaultDestination();
    }

    private void NoteCooldown(int index, float seconds) => readyAt[index] = SceneSimulation.Time(this) + seconds;
}
