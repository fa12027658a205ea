namespace Roguelike.Foes;

/// <summary>A thrall on a guest's machine, while the host moves him. The movements of his body arrive as cues for its rig.</summary>
public sealed partial class ThrallWarrior
{
    private bool replicaWindupLogged;

    /// <summary>Gives a guest's thrall the looks of the host's, or takes the shield away that he has lost.</summary>
    public void ShowHostKind(byte worn)
    {
        if (worn == 0) Sunder();
        else if (FoeKind.All.FirstOrDefault(kind => kind.Worn == worn) is { } known) SetKind(known);
    }

    public override void SetClientWindup(bool winding, float remainingSeconds, Windup kind, float range)
    {
        if (!RoguelikeNetworkManager.IsRemoteClient || IsDead) return;
        if (winding && !replicaWindupLogged) Log.Info($"[Thrall] client telegraph active on {Name}");
        replicaWindupLogged |= winding;
        var released = !winding && IsWindingUp && Clock.Now >= StrikeAt - .1f;
        if (!winding && Windup != Windup.Throw) LogWindupEnd("Thrall", released);
        (IsWindingUp, Windup) = (winding, kind);
        StrikeAt = Clock.Now + (winding ? MathF.Max(.05f, remainingSeconds) : 0);
        if (ability != null) ability.ShowThrow(winding && kind == Windup.Throw ? range : 0, released);
    }
}
