using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;

namespace Battlefield.Economy;

/// <summary>
/// The buffs that a village can buy, and those that are active. Each purchase ends after a while, and makes further ones of its kind
/// dearer.
/// </summary>
[OnlyOne]
public sealed partial class VillageBuffs : Component
{
    private readonly List<Stack> activeBuffs = [];
    private readonly List<Stack> expired = [];
    private readonly Dictionary<BuffData, int> buffPurchaseCounts = new(ReferenceEqualityComparer.Instance);

    public event Action<BuffData>? OnBuffActivated;

    public event Action<BuffData>? OnBuffExpired;

    public event Action? OnTowerBuffsChanged;

    /// <summary>The buffs that the village offers. Commands and messages refer to a buff by its place here.</summary>
    public IReadOnlyList<BuffData> AvailableBuffs { get; set; } = DefaultBuffs.Buffs;

    /// <summary>Activates a buff that was bought. The caller has taken the price.</summary>
    public bool ActivateBuff(BuffData buff)
    {
        var count = GetPurchaseCount(buff);
        buffPurchaseCounts[buff] = count + 1;
        // A copy keeps this purchase apart from others of the same buff.
        var bought = buff with { };
        activeBuffs.Add(new(bought, bought.Duration));
        Log.Info($"Activated buff: {buff.Name}, Duration: {buff.Duration}s, Purchase Count: {count}", this);
        RaiseActivated(bought);
        return true;
    }

    /// <summary>Activates a buff that was found. If it is active already, its time starts again.</summary>
    public bool ActivateLootBuff(BuffData buff)
    {
        var place = activeBuffs.FindIndex(stack => ReferenceEquals(stack.Buff, buff));
        if (place < 0) activeBuffs.Add(new(buff, buff.Duration));
        else activeBuffs[place] = new(buff, buff.Duration);
        Log.Info($"Activating loot buff: {buff.Name}", this);
        Log.Info($"Tower buffs: {DescribeForTowers(buff)}", this);
        RaiseActivated(buff);
        return true;
    }

    public int GetPurchaseCount(BuffData buff) => buffPurchaseCounts.GetValueOrDefault(buff);

    public long GetCurrentCost(BuffData buff) => buff.GetCurrentCost(GetPurchaseCount(buff));

    public bool IsBuffActive(BuffData buff) => GetBuffStackCount(buff.Name) > 0;

    /// <summary>Returns the seconds until the last active buff of this kind ends.</summary>
    public float GetRemainingTime(BuffData buff)
    {
        var longest = 0f;
        foreach (var stack in activeBuffs)
            if (stack.Buff.Name == buff.Name) longest = MathF.Max(longest, stack.Remaining);
        return longest;
    }

    public List<BuffData> GetActiveBuffs() => [.. activeBuffs.Select(static stack => stack.Buff)];

    public int GetActiveBuffCount() => activeBuffs.Count;

    public int GetBuffStackCount(string buffName)
    {
        var count = 0;
        foreach (var stack in activeBuffs)
            if (stack.Buff.Name == buffName) count++;
        return count;
    }

    /// <summary>Factor by which all active buffs together multiply a strength.</summary>
    public float this[Strength strength] => GetActiveBuffMultiplier(null, strength);

    /// <summary>Returns the factor by which the active buffs of one name, or all if it is null, multiply a strength.</summary>
    public float GetActiveBuffMultiplier(string? buffName, Strength strength)
    {
        var (product, sum) = (1f, 1.0);
        foreach (var (buff, _) in activeBuffs)
        {
            if (buffName is not null && buff.Name != buffName) continue;
            product *= buff[strength];
            sum += buff[strength] - 1;
        }
        // Ranges aren't multiplied: what each buff adds is added up, to the limit for towers.
        return strength == Strength.TowerRange ? TowerRangePolicy.ClampBuffMultiplier((float)sum) : product;
    }

    /// <summary>Removes all buffs and resets their prices.</summary>
    public void ResetForNewMatch()
    {
        var ended = GetActiveBuffs();
        activeBuffs.Clear();
        buffPurchaseCounts.Clear();
        replicatedMode = false;
        foreach (var buff in ended) RaiseExpired(buff);
    }

    protected override void OnUpdate()
    {
        if (activeBuffs.Count == 0 || SceneSimulation.IsPaused(this)) return;
        var passed = SceneSimulation.DeltaTime(this);
        var kept = 0;
        for (var i = 0; i < activeBuffs.Count; i++)
        {
            var stack = activeBuffs[i] with { Remaining = activeBuffs[i].Remaining - passed };
            if (stack.Remaining > 0 || replicatedMode) activeBuffs[kept++] = stack;
            else expired.Add(stack);
        }
        if (expired.Count == 0) return;
        activeBuffs.RemoveRange(kept, activeBuffs.Count - kept);
        foreach (var (buff, remaining) in expired)
        {
            Log.Info($"Buff '{buff.Name}' has expired. Remaining time: {remaining}", this);
            if (buff.IsTowerBuff) Log.Info($"Tower buff expired: {DescribeForTowers(buff)}", this);
            RaiseExpired(buff);
        }
        expired.Clear();
    }

    private void RaiseActivated(BuffData buff)
    {
        OnBuffActivated?.Invoke(buff);
        RaiseChanged(buff);
    }

    private void RaiseExpired(BuffData buff)
    {
        OnBuffExpired?.Invoke(buff);
        RaiseChanged(buff);
    }

    private void RaiseChanged(BuffData buff)
    {
        if (buff.IsEconomyBuff) Log.Info("Economy buffs changed, multipliers will be applied on next update", this);
        if (!buff.IsTowerBuff) return;
        Log.Info($"Tower buff detected in {Name}, notifying tower systems", this);
        OnTowerBuffsChanged?.Invoke();
    }

    /// <summary>Describes for the log what a buff does for towers.</summary>
    private static string DescribeForTowers(BuffData buff) =>
        $"Damage={buff[Strength.TowerDamage]}, Range={buff[Strength.TowerRange]}, "
        + $"AttackSpeed={buff[Strength.TowerAttackSpeed]}, Health={buff[Strength.TowerHealth]}";

    private readonly record struct Stack(BuffData Buff, float Remaining);
}
