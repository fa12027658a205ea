namespace Roguelike.Foes;

/// <summary>A foe that announces its blow: kinsmen brace by it, and so does the bot.</summary>
public interface IWindupTelegraph
{
    bool IsWindingUp { get; }

    /// <summary>The game time at which the blow lands.</summary>
    float StrikeAt { get; }

    byte WindupKind { get; }

    float TelegraphRange { get; }

    /// <summary>Shows on a client what the host's foe begins or ends.</summary>
    void SetClientWindup(bool winding, float remainingSeconds, byte kind, float range);
}
