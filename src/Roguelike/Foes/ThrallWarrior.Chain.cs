namespace Roguelike.Foes;

public sealed partial class ThrallWarrior
{
    private const float ChainBoundHealth = 1.4f, ChainDamage = 1.25f, ChainWard = .75f, ChainPace = .85f;

    private UlmarGiant? master;
    private GiantChain? chain;
    private bool buffedCutLogged;

    /// <summary>A living giant holds his chain, and he is the stronger for it.</summary>
    public bool Driven => master != null && !IsDead;

    private float ChainDamageScale => Driven ? ChainDamage : 1;

    private float ChainWardScale => Driven ? ChainWard : 1;

    private float ChainPaceScale => Driven ? ChainPace : 1;

    /// <summary>Puts him on the chain of the nearest giant, if there is one.</summary>
    public void TakeChain()
    {
        var giant = SceneQuery.Nearest<UlmarGiant>(At, static giant => !giant.IsDead);
        if (giant == null || master != null) return;
        master = giant;
        Toughen(ChainBoundHealth);
        nextHurlTime = Clock.Now + Chance.Between(1, 3);
        if (giant.Health != null) giant.Health.OnDeath += BreakFree;
        var neck = Transform.Descendant("NeckTwist01");
        chain = GiantChain.Hang(neck != null ? neck : Transform, giant.Transform, this);
        Log.Info($"[Roguelike] chain-bound buff on: cut x{ChainDamage}, blows taken x{ChainWard}, windup x{ChainPace}");
    }

    private void LogBuffedCut(float damage)
    {
        if (!Driven || buffedCutLogged) return;
        buffedCutLogged = true;
        Log.Info($"[Roguelike] chain-bound buffed cut: {damage:F1} (base {AttackDamage:F1})");
    }

    private void ForgetMaster()
    {
        if (master == null) return;
        if (master.Health != null) master.Health.OnDeath -= BreakFree;
        master = null;
    }

    /// <summary>His master is dead: he turns on those who held him.</summary>
    private void BreakFree()
    {
        ForgetMaster();
        if (chain != null) chain.Snap();
        if (IsDead || RoguelikeNetworkManager.IsRemoteClient) return;
        var hero = SceneQuery.Nearest<PlayerController>(At);
        if (hero == null || hero.IsConcealed || hero.Targetable == null || Self == null) return;
        BreakOff();
        Target = null;
        SeekAnew();
        Self.SetTeam(hero.Targetable.Team);
        var waves = Find.First<WaveManager>();
        if (waves != null) waves.Conscript(this);
        Rally();
        JuiceKit.PlayHorn();
        Log.Info("[Roguelike] chain-bound freed");
    }
}
