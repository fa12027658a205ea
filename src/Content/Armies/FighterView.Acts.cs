using Content.Armies.BakedPoses;
using Content.Armies.Effects;
using Content.Armies.Figures;
using Engine.Numerics;

namespace Content.Armies;

/// <content>What the fighter does from moment to moment.</content>
public sealed partial class FighterView
{
    private FighterAct idleAct = FighterAct.Stand;
    private bool hasLeft;

    /// <summary>Sets what the fighter does while he neither walks nor fights: work at a wall, or stand.</summary>
    public void SetIdleAct(FighterAct act = FighterAct.Stand) => idleAct = act;

    /// <summary>Shows the whole body in one colour for some seconds.</summary>
    public void Flash(Colour colour, float seconds) => pose.Dye(Livery.Pack(new(colour.R, colour.G, colour.B)), seconds);

    /// <summary>Enlarges the body to so many times its size and shrinks it again, in so many seconds.</summary>
    public void PulseSize(float times, float seconds) => pulse.Begin(times, seconds);

    /// <summary>Hides the fighter at once and removes him from the battle.</summary>
    public void Leave() => hasLeft = true;

    /// <returns>Whether any of the fighter can still be seen.</returns>
    internal bool Advance(float seconds)
    {
        if (hasLeft) return false;
        pose.Advance(seconds);
        pulse.Advance(seconds);
        Faded = MathF.Max(Health, Faded - seconds * HealthBars.FadeSpeed);
        if (!IsAlive) return UpdateCorpse(seconds);
        if (body == null) return !IsOnDeck && WalkInside(seconds);
        var step = Follow(seconds);
        if (period > 0) Fight(seconds);
        if (Stagger(seconds)) return true;
        var isFast = speed > (pose.Act is FighterAct.Walk or FighterAct.Run ? WalkSpeed * StopShare : WalkSpeed);
        if (period > 0 && (!isFast || IsCommitted)) Play(attackAct, attackShare);
        else if (isFast) Walk(step);
        // An act begins at a moment of the fighter's own, so that neighbours don't move in step.
        else Play(idleAct, pose.Act == idleAct ? pose.Share + seconds / bakedBody[idleAct].Seconds : Seed);
        return true;
    }

    private void Play(FighterAct act, float share)
    {
        if (pose.Act != act) pose.Begin(bakedBody, act, share);
        else pose.Share = share;
    }
}
