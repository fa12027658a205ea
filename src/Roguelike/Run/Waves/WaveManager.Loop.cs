namespace Roguelike.Run;

public sealed partial class WaveManager
{
    /// <summary>Seconds for which an open hoard keeps the way closed.</summary>
    private const float HoardPatience = 30;

    /// <summary>Seconds after a wave's last reinforcements at which its foes grow furious.</summary>
    private const float EnrageAfterSeconds = 110;

    /// <summary>Most seconds for which a new wave waits until the mist over its arena has lifted.</summary>
    private const float MistTimeoutSeconds = 8;

    private IEnumerator<Wait> WaveLoop()
    {
        yield return Wait.Seconds(1.5f);
        if (DeveloperSettings.Wave.Whole is > 1 and var first) WaveNumber = first - 1;
        while (Hero != null && Hero.Health != null && !AllHeroesDead())
        {
            var claimed = false;
            WaveNumber++;
            if (mapDirector != null) mapDirector.BuildForWave(WaveNumber);
            var chest = SpawnChest(label =>
            {
                claimed = true;
                OnRewardGranted?.Invoke(label);
            });
            yield return Wait.For(SpawnWave(WaveNumber));
            yield return Wait.For(FightWave());
            if (AllHeroesDead()) yield break;
            HandleWaveCleared();
            if (campAhead) BoonDraw.BumpNextOffer();
            campAhead = false;
            if (chest != null)
            {
                chest.Unseal();
                OnChestUnsealed?.Invoke(chest.Transform.Position);
            }
            AnnounceHealing();
            var unsealedAt = Clock.Now;
            while (chest != null && !claimed && !AllHeroesDead())
            {
                if (Clock.Now - unsealedAt >= HoardPatience)
                {
                    Log.Info($"{LogMarkers.HoardUnclaimed} {Clock.Now - unsealedAt:0.0} s after unsealing: the way opens anyway");
                    break;
                }
                yield return Wait.Frame;
            }
            if (AllHeroesDead()) yield break;
            yield return Wait.For(TravelThroughPassage(hoardWaits: chest != null && !claimed));
            var mistDeadline = Clock.RealNow + MistTimeoutSeconds;
            while (!ArenaVeil.Lifted && Clock.RealNow < mistDeadline && !AllHeroesDead()) yield return Wait.Frame;
            for (var seconds = (int)MathF.Ceiling(InterWaveDelay); seconds >= 1; seconds--)
            {
                OnCountdownTick?.Invoke(seconds);
                CoopFx.Send(CoopFx.Kind.Countdown, default, seconds);
                yield return Wait.Seconds(1);
            }
        }
    }

    /// <summary>Waits until the wave or the party has fallen. Brings strays back, and enrages a wave that drags on.</summary>
    private IEnumerator<Wait> FightWave()
    {
        // Seconds after the wave's beginning.
        float nextStraySweep = 25;
        double started = Clock.Now;
        var enraged = false;
        for (RemoveVanished(); AliveCount > 0 && !AllHeroesDead(); RemoveVanished())
        {
            if (Clock.Now - started > nextStraySweep)
            {
                nextStraySweep += 20;
                if (mapDirector != null) mapDirector.PullStraysInside();
            }
            if (!enraged && Clock.Now - Math.Max(started, lastReinforcedAt) > EnrageAfterSeconds)
            {
                enraged = true;
                foreach (var foe in alive) foe.Enrage();
                NewsFeed.TellAll("The Ulmars grow furious!", 2.5f);
            }
            yield return Wait.Seconds(.25f);
        }
    }

    private void HandleWaveCleared()
    {
        GameFeel.WaveClearSlomo();
        JuiceKit.StopWarBed();
        JuiceKit.PlayWaveClear();
        Log.Info("[Roguelike] wave clear slomo");
        OnWaveCleared?.Invoke(WaveNumber);
        HeroEvents.BroadcastWaveCleared();
        CoopFx.Send(CoopFx.Kind.WaveCleared, default, WaveNumber, reliable: true);
        foreach (var ally in SceneQuery.All<AllyFollower>()) ally.ReviveIfDowned();
        var heroes = SceneQuery.All<PlayerController>();
        foreach (var hero in heroes) hero.ReviveIfDowned(.5f, "wave clear");
        HealHero();
        foreach (var hero in heroes)
            if (hero.Stats.HasSecondWind) hero.Stats.SecondWindCharged = true;
        if (!IsBossWave(WaveNumber)) return;
        foreach (var hero in heroes)
        {
            if (hero.Health == null) continue;
            Strengthen(hero);
            hero.Health.ResetToFull();
        }
    }

    /// <summary>
    /// Tells players of the healing after a wave. Only the latest line of a frame can be read, so this comes after the hoard has been
    /// unsealed.
    /// </summary>
    private void AnnounceHealing()
    {
        if (IsBossWave(WaveNumber)) NewsFeed.TellAll("The Warlord's hoard strengthens you! (+20 max health)", 3);
        else if (Hero != null && Hero.Stats.SkipsWaveHealing) NewsFeed.Tell(NoHealingText, 2);
    }

    /// <summary>Gives a hero the strength of a warlord's hoard.</summary>
    internal static void Strengthen(PlayerController hero)
    {
        hero.Health!.SetMaxHealth(hero.Health.MaxHealth + 20, preserveHealthRatio: false);
        hero.Stats.WarlordsHoards++;
    }

    private void HealHero()
    {
        if (Hero == null || Hero.Health == null) return;
        var stats = Hero.Stats;
        if (stats != null && stats.SkipsWaveHealing) return;
        if (stats != null && stats.HealOnWaveClear) Hero.Health.ResetToFull();
        else Hero.Health.Heal(Hero.Health.MaxHealth * WaveClearHealFraction);
    }

    private RewardChest? SpawnChest(Action<string> onOpened)
    {
        if (ChestTemplate is null)
        {
            onOpened("(no chest prefab)");
            return null;
        }
        if (lastChest != null)
        {
            lastChest.ChooseForAll();
            lastChest.Owner.Destroy();
        }
        var toward = ArenaCenter != null ? ArenaCenter.Position : Vector3.Zero;
        var spot = mapDirector != null ? mapDirector.HoardWorld
            : ArenaCenter != null ? ArenaCenter.PointToWorld(ArenaReach.HoardSpot)
            : ArenaReach.HoardSpot;
        lastChest = ChestTemplate.Spawn(spot, Quaternion.Identity).Get<RewardChest>();
        if (lastChest == null) return null;
        lastChest.SettleOnGround(toward);
        if (IsMapEnd(WaveNumber)) lastChest.SetKind(HoardKind.Golden);
        RoguelikeNetworkManager.Share(lastChest.Owner, ChestTemplate);
        lastChest.OnOpened += onOpened;
        lastChest.OnOpened += CoopFx.SendReward;
        return lastChest;
    }
}
