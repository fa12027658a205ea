namespace Roguelike.Foes;

public sealed partial class UlmarGiant
{
    /// <summary>Factor for the damage that a great boss does while he rages.</summary>
    public const float BossRageDamage = 1.25f;

    private const float RageSeconds = 60, ElderRageSeconds = 30, RestSeconds = 30;

    /// <summary>Factor for how often the giant attacks while he rages.</summary>
    private const float RageFrequency = 6;

    /// <summary>Factor for how fast he then turns. It counts twice when he turns to a target before he attacks.</summary>
    private const float RageTurn = 3.5f;

    /// <summary>Factor for how fast he then walks.</summary>
    private const float RageSpeed = 1.5f;

    private bool warlordEnraged, raging;
    private double rageEndsAt, nextRageAt = Never, nextRageSteam;
    private int rages;
    private Colour? calmTint;

    /// <summary>Whether great bosses have additional attacks while they rage, unless a developer has turned these off.</summary>
    public static bool RageMechanics => WaveManager.Tuned(BalanceNumbers.RageMech, 1) > .5f;

    public bool IsRaging => raging;

    /// <summary>
    /// Returns a number of a great boss's rage: the first one, unless a developer has turned the stronger rage off.
    /// </summary>
    public static float EpicRage(float tuned, float old) => WaveManager.Tuned(BalanceNumbers.EpicRage, 1) > .5f ? tuned : old;

    /// <summary>Begins the giant's rage. From now on rage and rest take turns until he dies.</summary>
    public void BeginRage()
    {
        warlordEnraged = true;
        StartRage();
    }

    private void TickRage()
    {
        if (raging && Clock.Now >= rageEndsAt) EndRage();
        else if (!raging && Clock.Now >= nextRageAt) StartRage();
        ShowSteam();
    }

    private void StartRage()
    {
        raging = true;
        rages++;
        calmTint = AppliedTint;
        nextRageAt = Never;
        var seconds = IsElder ? ElderRageSeconds : RageSeconds;
        rageEndsAt = Clock.Now + seconds;
        MoveSpeed *= RageSpeed;
        TurnSpeed *= RageTurn;
        if (smith == null) TintVisual(new(1, .12f, .06f), RageWash);
        if (!IsAttacking && Rig != null) Rig.Strike(RigAnimator.Action.Roar, 1.1f, .4f);
        JuiceKit.PlayRoar(At + Vector3.UnitY * 2, VoiceSeed);
        GameFeel.ShakeAt(At, .25f, .4f, 30);
        var windup = ShortenWindup(WindupSeconds);
        var cycle = windup + ShortenContact(ContactSeconds) + RecoveryFor(WindupSeconds, windup, ContactSeconds, RecoverySeconds);
        Log.Info(
            $"[UlmarGiant] rage {rages} starts at t={Clock.Now:0.0}: {seconds:0}s, slam every {cycle:0.00}s "
            + $"(calm {WindupSeconds + ContactSeconds + RecoverySeconds:0.00}s), telegraph {windup:0.00}s, turn {TurnSpeed:0} deg/s");
        Log.Info("[UlmarGiant] Warlord enraged");
        AnnounceRage(starts: true);
    }

    private void EndRage()
    {
        CoolDown();
        nextRageAt = Clock.Now + RestSeconds;
        MoveSpeed /= RageSpeed;
        TurnSpeed /= RageTurn;
        ShowCalm();
        Log.Info($"[UlmarGiant] rage {rages} ends at t={Clock.Now:0.0}; the next in {RestSeconds:0}s");
        AnnounceRage(starts: false);
    }

    /// <summary>Gives the giant his usual colours back, and no longer counts him as raging.</summary>
    private void CoolDown()
    {
        raging = false;
        TintVisual(calmTint ?? Colour.White, BodyTint);
    }

    private void ShowCalm()
    {
        JuiceKit.PlayGiantPain(At + Vector3.UnitY * 2, VoiceSeed);
        ImpactFx.DeathPuff(TellPoint, .6f * Transform.Scale.Y);
    }

    private void ShowSteam()
    {
        if (!raging || IsDead || Clock.Now < nextRageSteam) return;
        nextRageSteam = Clock.Now + .3f;
        ImpactFx.DeathPuff(TellPoint + Vector3.UnitY * .6f, .35f * Transform.Scale.Y);
    }

    private void AnnounceRage(bool starts)
    {
        var (rage, calm) = UltimateBoss.Of(this) is { } boss
            ? (boss.RageLine, boss.CalmLine)
            : ("The Warlord rages!", "The Warlord's rage cools");
        if ((starts ? rage : calm) is { } line) NewsFeed.TellAll(line, 2.5f);
    }
}
