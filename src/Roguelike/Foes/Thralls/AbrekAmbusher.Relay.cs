namespace Roguelike.Foes;

/// <summary>Moments of the ambusher that are shown on every machine.</summary>
public sealed partial class AbrekAmbusher
{
    /// <summary>Least progress that is shown while a hero is held down, since none at all would mean that he is free.</summary>
    private const float MinShare = .02f;

    /// <summary>Steps in which the progress is sent: the five bits above those of the cue.</summary>
    private const float ShareSteps = 31;

    private static readonly Dice SoundDice = new(4127);

    private float relayedProgress;

    public enum Cue : byte
    {
        None, Hide, Whistle, Tell, Pin, PinTick, Release, Flee,
    }

    /// <summary>Shows a moment that the host has sent.</summary>
    /// <param name="flags">The <see cref="Cue"/> in the lowest three bits, and the progress of the struggle above them.</param>
    public static void OnRelay(Vector3 at, uint netId, byte flags)
    {
        var found = RoguelikeNetworkManager.Find(netId);
        var he = found != null ? found.Get<AbrekAmbusher>().OrNull() ?? found.Add<AbrekAmbusher>() : null;
        if (he != null && he.parts.Count == 0) he.GatherParts();
        var cue = (Cue)(flags & 7);
        var share = MathF.Max((flags >> 3) / ShareSteps, MinShare);
        if (cue == Cue.Pin)
        {
            // The last press may arrive after the release that it caused, and is then ignored.
            if (he != null && (he.relayedProgress > 0 || share <= MinShare)) he.relayedProgress = share;
            return;
        }
        Log.Info($"{LogMarkers.Abrek} relay: {cue}");
        switch (cue)
        {
            case Cue.Whistle: Whistle(at); break;
            case Cue.Tell: PlaySting(at); break;
            case Cue.PinTick:
                JuiceKit.PlayHit(at + Vector3.UnitY, crit: false, pierce: false, crowd: false);
                GameFeel.ShakeAt(at, .35f, .15f, 3);
                break;
            case Cue.Release: JuiceKit.PlayClang(at + Vector3.UnitY * 1.2f); break;
        }
        if (he == null) return;
        // Players who joined after the ambusher had hidden missed that message, so his whistle hides him as well.
        if (cue is Cue.Hide or Cue.Whistle or Cue.Tell or Cue.Flee) he.Hide(cue != Cue.Tell);
        else if (cue == Cue.PinTick) he.relayedProgress = share;
        else if (cue == Cue.Release) he.relayedProgress = 0;
    }

    /// <summary>Called in every frame on a guest's machine, so that the hero whom the ambusher holds down lies there as on the host.</summary>
    private void ShowRelayedPin()
    {
        JuiceKit.KinRing(Transform, relayedProgress, RingTint);
        if (relayedProgress > 0)
        {
            if (prey == null) prey = FindHeldHero();
            if (prey != null) PosePinned(prey, Ground.Heading(At - prey.Transform.Position, -prey.Transform.Forward), heaves: 0);
        }
        else if (prey != null)
        {
            ReleaseBodies();
            prey = null;
        }
    }

    /// <summary>
    /// Returns the hero beside whom the ambusher kneels, or null until he has landed on this machine too. A friend may be nearer to him: one who
    /// helps, or a fallen one who was being raised.
    /// </summary>
    private PlayerController? FindHeldHero()
    {
        // He always looks at his prey. In his leap he passes others, but above them.
        var place = At + HoldDistance * Transform.Forward;
        return Array.Find(
            SceneQuery.All<PlayerController>(),
            hero => hero != null && !hero.IsDead && Vector3.Distance(hero.Transform.Position, place) < .25f);
    }

    private static void Whistle(Vector3 at) => PlayOwn(at, "abrek-whistle", "abrekWhistleClip", 1.5f, .8f, SoundDice.Between(.96f, 1.04f), 40);

    private static void PlaySting(Vector3 at) => PlayOwn(at, "abrek-sting", "abrekStingClip", 1.4f, 1, 1, 16);

    private void Relay(Cue cue, bool reliable = true)
    {
        if (RoguelikeNetworkManager.IdOf(this) is not (> 0 and var id)) return;
        var share = (int)Math.Clamp(MathF.Round(struggle * ShareSteps), 0, ShareSteps);
        CoopFx.Send(CoopFx.Kind.Abrek, At, id, (byte)((int)cue | share << 3), reliable);
    }
}
