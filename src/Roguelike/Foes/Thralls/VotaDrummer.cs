namespace Roguelike.Foes;

/// <summary>A thrall whose drum makes those around him attack faster. When it falls silent, they falter.</summary>
public sealed class VotaDrummer : ThrallAbility
{
    /// <summary>Metres at which thralls hear the drum.</summary>
    private const float Earshot = 12;

    /// <summary>Factor for how often they then attack.</summary>
    private const float Urgency = 1.35f;

    /// <summary>Seconds between two beats.</summary>
    private const float BeatSeconds = 1.6f;

    private readonly List<ThrallWarrior> driven = [];
    private double nextBeat;

    protected override void OnCreate()
    {
        base.OnCreate();
        HangDrum();
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        Thrall.OnDied += FallSilent;
        Log.Info(LogMarkers.DrummerJoined);
    }

    protected override void OnDestroy() => Thrall.OnDied -= FallSilent;

    protected override void OnUpdate()
    {
        if (RoguelikeNetworkManager.IsRemoteClient || Thrall.IsDead || Clock.Now < nextBeat) return;
        nextBeat = Clock.Now + BeatSeconds;
        var sounding = !Thrall.IsPacified;
        Refresh(sounding);
        if (sounding && driven.Count > 0) JuiceKit.PlayEverywhere(SharedSound.Drums, Transform.Position);
    }

    private void HangDrum()
    {
        Transform body = Transform.Child("Visual").OrNull() ?? Transform, hips = Transform.Descendant("Hips").OrNull() ?? body;
        var drum = FighterTemplates.Drum.Spawn(body);
        drum.Transform.PlaceLocally(new(.3f, .8f, .2f), Rotations.About(Vector3.UnitZ, 78));

        // From here on the drum hangs from the drummer's belt and bends with him.
        drum.Transform.SetParent(hips);
    }

    /// <summary>Finds anew the thralls who hear the drum.</summary>
    private void Refresh(bool sounding)
    {
        Release();
        if (!sounding) return;
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
        {
            if (thrall == Thrall || thrall.HasChangedSides != Thrall.HasChangedSides
                || Ground.Distance(thrall.Transform.Position, Transform.Position) > Earshot) continue;
            thrall.SetUrgency(Urgency);
            driven.Add(thrall);
        }
    }

    /// <summary>Lets all thralls attack at their usual rate again.</summary>
    private void Release()
    {
        foreach (var thrall in driven)
            if (thrall != null) thrall.SetUrgency(1);
        driven.Clear();
    }

    private void FallSilent(Foe drummer)
    {
        var faltered = 0;
        foreach (var thrall in driven)
        {
            if (thrall == null) continue;
            thrall.Falter(.9f);
            faltered++;
        }
        Release();
        NewsFeed.Tell("The drum falls silent — the pack loses its rhythm!", 2.2f);
        CoopFx.SendReward("The drum falls silent!");
        GameFeel.Hitstop(.12f);
        Log.Info($"{LogMarkers.DrumSilenced}, {faltered} thralls faltered");
    }
}
