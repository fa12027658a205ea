namespace Roguelike.Foes;

public sealed partial class UlmarGiant
{
    public const string ElderName = "Elder Warlord";

    private UlmarAffix affix;
    private PkharmatBoss? smith;
    private bool elder, volleyThrow;

    public bool IsBoss => affix == UlmarAffix.Warlord;

    public bool IsElder => elder && UltimateBoss.Of(this) is null;

    /// <summary>Factor for the smith's damage, which is higher while he rages; 1 for other giants.</summary>
    public float SmithRage => smith != null && raging ? EpicRage(BossRageDamage, 1) : 1;

    public override void Configure(float healthValue, float damageValue, float speedValue)
    {
        (BaseDamage, MoveSpeed) = (damageValue, speedValue);
        RecoverySeconds = WaveManager.OldEnemyMix ? 1.1f : WaveManager.Tuned(BalanceNumbers.GiantRecovery, RecoverySeconds);
        SetHealth(healthValue);
    }

    /// <summary>Gives the giant a trait, with its looks and its factors for speed, damage and health.</summary>
    public void ApplyAffix(UlmarAffix value)
    {
        affix = value;
        Log.Info($"{LogMarkers.Affix}{value}");
        switch (value)
        {
            case UlmarAffix.Berserker:
                MoveSpeed *= 1.7f;
                BaseDamage *= 1.25f;
                WindupSeconds *= .75f;
                ScaleHealth(.7f);
                TintVisual(new(1, .35f, .3f), BodyTint);
                break;
            case UlmarAffix.Colossus:
                Grow(1.15f);
                MoveSpeed *= .75f;
                WindupSeconds *= 1.35f;
                BaseDamage *= 1.15f;
                AttackArc += 25;
                ScaleHealth(1.7f);
                StandFirm();
                TintVisual(new(.55f, .6f, .9f), BodyTint);
                break;
            case UlmarAffix.Hurler:
                MoveSpeed *= .9f;
                ScaleHealth(.85f);
                Wear(GiantRegalia.Kind.Hurler);
                TintVisual(new(.5f, .86f, .42f), RageWash);
                break;
            case UlmarAffix.Warlord:
                Grow(1.15f);
                StandFirm();
                Wear(GiantRegalia.Kind.Warlord);
                TintVisual(new(.9f, .72f, .3f), BodyTint);
                break;
        }
    }

    /// <summary>Gives the giant two traits: the given one, and the hurler's stones.</summary>
    public void ApplyDualAffix(UlmarAffix statAffix)
    {
        ApplyAffix(statAffix);
        ApplyAffix(UlmarAffix.Hurler);
        TintVisual(statAffix == UlmarAffix.Berserker ? new(1, .45f, .2f) : new(.5f, .75f, .85f), BodyTint);
        Log.Info($"{LogMarkers.DualAffix}{statAffix}+Hurler");
    }

    /// <summary>
    /// Makes a warlord an elder: he is taller and throws three boulders at once. His rage is shorter, unless he becomes a great boss.
    /// </summary>
    public void MakeElder()
    {
        elder = volleyThrow = true;
        Wear(GiantRegalia.Kind.Elder);
        Grow(1.08f);
        Log.Info($"[UlmarGiant] elder warlord rises, scale {Transform.LocalScale.Y:0.00} reach {AttackRange + .4f:0.0}m");
    }

    /// <summary>Makes the giant whirl sooner and more often at heroes who stand at his side. The elder at the end of a map does so.</summary>
    public void MakeFinal()
    {
        (twistCooldown, twistLinger) = (3.5f, .25f);
        var maxHealth = Health != null ? Health.MaxHealth : 0;
        Log.Info($"[UlmarGiant] final warlord: health {maxHealth:0}, twist {TwistDamage:0} every {twistCooldown:0.0}s");
    }

    /// <summary>Makes a warlord one-eyed: he turns slowly, and loses sight of heroes at his side.</summary>
    public void MakeOneEyed()
    {
        oneEyed = true;
        TurnSpeed = 70;
        lastSeenAt = At + Forward * 6;
        Wear(GiantRegalia.Kind.OneEyed);
        TintVisual(new(.75f, .7f, .45f), BodyTint);
        Log.Info($"[UlmarGiant] one-eyed warlord rises, scale {Transform.LocalScale.Y:0.00} reach {AttackRange + .4f:0.0}m");
    }

    public void MakeSmith(PkharmatBoss boss)
    {
        smith = boss;
        TintVisual(Colour.White, BodyTint);
    }

    public override void Enrage()
    {
        MoveSpeed *= 1.5f;
        WindupSeconds *= .8f;
    }

    private void Wear(GiantRegalia.Kind kind)
    {
        var regalia = Get<GiantRegalia>();
        if (regalia != null) regalia.Wear(kind);
    }

    private void Grow(float factor) => Transform.LocalScale *= factor;

    /// <summary>Keeps blows from pushing the giant.</summary>
    private void StandFirm()
    {
        var knockback = Get<KnockbackReceiver>();
        if (knockback != null) knockback.SetMassFactor(0);
    }

    private void ScaleHealth(float factor)
    {
        if (Health != null) SetHealth(Health.MaxHealth * factor);
    }
}
