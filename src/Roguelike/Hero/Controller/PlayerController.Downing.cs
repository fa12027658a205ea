namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Metres to a fallen hero within which a partner revives him.</summary>
    private const float KinReviveRadius = 2.4f;

    /// <summary>Seconds that this takes.</summary>
    private const float KinReviveSeconds = 3;

    private const float HalfHealth = .5f;

    private bool downed;
    private float kinReviveSeconds;

    /// <summary>Until when nothing can kill the hero, since he has just cheated death.</summary>
    private double sparedUntil = LongAgo;

    private WoundWatch wounds;

    public bool IsDowned => downed;

    /// <summary>How far a partner beside the fallen hero has revived him, from 0 to 1.</summary>
    public float KinReviveProgress { get; set; }

    /// <summary>Shows above a hero that he has cheated death or got up again.</summary>
    public static void ShowTell(Vector3 feet, HeroTell tell)
    {
        var (text, colour, height) = tell switch
        {
            HeroTell.SecondWind => ("SECOND WIND", new Colour(1, .85f, .25f), 1.9f),
            HeroTell.RiseAgain => ("RISE AGAIN", new Colour(1, .85f, .25f), 1.9f),
            HeroTell.PapakhaHeld => ("HELD", new Colour(.85f, .9f, 1), 1.75f),
            HeroTell.Risen => ("RISEN", new Colour(.5f, .95f, .55f), 1.6f),
            _ => ("", default, 0f),
        };
        if (text.Length == 0) return;
        DamagePopup.SpawnText(feet + Vector3.UnitY * height, text, colour);
        if (tell != HeroTell.PapakhaHeld) JuiceKit.RewardGlow(feet);
    }

    public void TellEverywhere(HeroTell tell) => CoopFx.Show(CoopFx.Kind.HeroTell, At, 0, (byte)tell, reliable: true);

    /// <summary>Revives the hero if he has fallen.</summary>
    public void ReviveIfDowned(float healthFraction, string reason)
    {
        if (Health == null || !Health.IsDead) return;
        Log.Info($"[Roguelike] hero revived ({reason}): {Name}");
        Health.Heal(MathF.Max(1, Health.MaxHealth * healthFraction));
    }

    /// <summary>Heals the hero, but not when he has fallen: healing would also revive him, and that is up to his partners.</summary>
    public void HealIfAlive(float health)
    {
        if (Health != null && !Health.IsDead) Health.Heal(health);
    }

    private void HandleHealthChanged(float current)
    {
        if (current > 0 && downed) StandUp(current);
        if (current <= 0)
        {
            // Cheating death heals the hero, which calls this method again. Compared with no health, that healing isn't taken for a wound.
            var before = wounds;
            wounds.Look(Health!);
            if (CheatsDeath()) return;
            wounds = before;
        }
        // Noted first, since a skill may heal the wound while it is being reported.
        var lost = wounds.Look(Health!);
        if (lost <= 0) return;
        JuiceKit.PlayHeroPain(At, IsPlayedElsewhere ? 1 : current / Health!.MaxHealth);
        FeelOwn(hitstop: 0, shake: .22f, shakeSeconds: .25f, fovPunch: 0);
        Events.RaiseWounded(lost);
    }

    // Gives a dying hero health back if he has a skill for it. The blow is still being reported, so death doesn't follow.
    private bool CheatsDeath()
    {
        if (Health == null) return false;
        // Evasion doesn't help against fire on the ground, which would finish the hero before he can leave it.
        if (Clock.Now < sparedUntil)
        {
            Health.Heal(1);
            return true;
        }
        if (Stats.HasSecondWind && Stats.SecondWindCharged)
        {
            Stats.SecondWindCharged = false;
            var share = Stats.SecondWindRestoreFraction;
            CheatDeath(share > 0 ? Health.MaxHealth * share : 1, "SECOND WIND!", HeroTell.SecondWind);
            Log.Info(LogMarkers.SecondWind);
            Log.Info("[Roguelike] second wind grace");
            Run(ProtectBriefly("second_wind_grace", MathF.Max(.2f, Stats.SecondWindGraceSeconds)));
            return true;
        }
        if (Stats.ReviveCharges < 1) return false;
        Stats.ReviveCharges--;
        Log.Info("[Roguelike] Rise Again triggered");
        CheatDeath(Health.MaxHealth * HalfHealth, "RISE AGAIN!", HeroTell.RiseAgain);
        Run(ProtectBriefly("rise_again_grace", 1.5f));
        return true;
    }

    private void CheatDeath(float health, string shout, HeroTell tell)
    {
        Health!.Heal(health);
        StopBurningAndBleeding();
        FeelOwn(hitstop: .2f, shake: .3f, shakeSeconds: .35f, fovPunch: 0);
        TellEverywhere(tell);
        NewsFeed.TellAll(shout, 2);
    }

    // The fire or wound that nearly killed the hero would finish him with its next tick, and evasion doesn't help against it.
    private void StopBurningAndBleeding()
    {
        Burning.PutOutHero(this);
        BleedEffect.StopBleeding(this);
    }

    private IEnumerator<Wait> ProtectBriefly(string source, float seconds)
    {
        sparedUntil = Clock.Now + seconds;
        Protection.SetEvasion(source, 1);
        yield return Wait.Seconds(seconds);
        Protection.Clear(source);
        StopBurningAndBleeding();
    }

    private void HandleDeath()
    {
        downed = true;
        PlanarVelocity = default;
        Interrupt();
        // Others walk over him, but the deadly blow can still push him.
        body.IsTrigger = true;
        if (CounterWindowOpen) CloseCounterWindow();
        // A guest is told so by the host.
        if (!RoguelikeNetworkManager.IsRemoteClient) SetConcealed(false, "fell");
        lastCommands = default;
        LockedTarget = null;
        kinReviveSeconds = KinReviveProgress = 0;
        JuiceKit.PlayHeroFall(At);
        Log.Info($"[Roguelike] hero fell: {Name}");
    }

    private void StandUp(float current)
    {
        downed = false;
        body.IsTrigger = false;
        rig.Revive(.15f);
        wounds = new(Health!);
        kinReviveSeconds = KinReviveProgress = 0;
        // A guest learns of the health before he sees where the hero was set down, so only the host shows this.
        if (!RoguelikeNetworkManager.IsRemoteClient) TellEverywhere(HeroTell.Risen);
        Log.Info($"[Roguelike] hero stood up: {Name} hp={current:F0}/{Health!.MaxHealth:F0}");
        OnRevived?.Invoke();
    }

    /// <summary>Called in every frame while the hero lies there. The progress falls twice as fast when no partner is near.</summary>
    private void TickKinRevive()
    {
        PlayerController? reviver = null;
        foreach (var hero in SceneQuery.All<PlayerController>())
        {
            if (hero == this || hero.IsDead) continue;
            if (Ground.Distance(hero.At, At) > KinReviveRadius) continue;
            reviver = hero;
            break;
        }
        kinReviveSeconds = MathF.Max(0, kinReviveSeconds + (reviver != null ? Clock.Delta : -2 * Clock.Delta));
        KinReviveProgress = Math.Clamp(kinReviveSeconds / KinReviveSeconds, 0, 1);
        if (reviver == null || KinReviveProgress < 1) return;
        ReviveIfDowned(HalfHealth, "raised by kin " + reviver.Name);
        if (IsDead) return;
        CoopRunStats.CreditRevive(reviver);
        reviver.Events.RaiseRaisedPartner();
    }
}
