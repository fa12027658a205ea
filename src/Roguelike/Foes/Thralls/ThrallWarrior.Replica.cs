namespace Roguelike.Foes;

/// <summary>What a client shows of a thrall whom the host moves. His body's own movements come as cues of its rig.</summary>
public sealed partial class ThrallWarrior
{
    private bool replicaWindupLogged;

    /// <summary>Puts on what the host's thrall wears, and lays down the shield that he has lost.</summary>
    public void ShowAs(byte worn)
    {
        if (worn == 0) Sunder();
        else if (FoeKind.All.FirstOrDefault(kind => kind.Worn == worn) is { } known) Become(known);
    }

    public override void SetClientWindup(bool winding, float remainingSeconds, Windup kind, float range)
    {
        if (!RoguelikeNetworkManager.IsRemoteClient || IsDead) return;
        if (winding && !replicaWindupLogged) Log.Info($"[Thrall] client telegraph active on {Name}");
        replicaWindupLogged |= winding;
        var released = !winding && IsWindingUp && Clock.Now >= StrikeAt - .1f;
        (IsWindingUp, Windup) = (winding, kind);
        StrikeAt = Clock.Now + (winding ? MathF.Max(.05f, remainingSeconds) : 0);
        if (trade != null) trade.ShowThrow(winding && kind == Windup.Throw ? range : 0, released);
    }
}
