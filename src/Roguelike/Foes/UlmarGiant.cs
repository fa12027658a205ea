namespace Roguelike.Foes;

/// <summary>A giant of the mountains.</summary>
public sealed partial class UlmarGiant : Component, IWindupTelegraph
{
    public event Action<UlmarGiant>? OnDied;

    public static bool RageMechanics => WaveManager.Tuned("rageMech", 1) > .5f;

    public bool IsBoss => false;

    public bool IsElder => false;

    public bool IsRaging => false;

    public float AttackDamage => 0;

    public bool IsWindingUp => false;

    public float StrikeAt => 0;

    public byte WindupKind => 0;

    public float TelegraphRange => 0;

    public static float RageWindup(float windup, float factor) => MathF.Max(windup * factor, MathF.Min(windup, .3f));

    public static float EpicRage(float newer, float older) => WaveManager.Tuned("epicRage", 1) > .5f ? newer : older;

    public void Configure(float health, float damage, float speed) { }

    public void ApplyAffix(UlmarAffix affix) { }

    public void ApplyDualAffix(UlmarAffix statAffix) { }

    public void MakeOneEyed() { }

    public void MakeElder() { }

    public void MakeFinal() { }

    public void Enrage() { }

    public IEnumerator<Wait> RunSpecial(IEnumerator<Wait> steps) => steps;

    internal void Report() => OnDied?.Invoke(this);
}
