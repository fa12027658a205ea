namespace Roguelike.Abilities;

/// <summary>The slots for a hero's active abilities.</summary>
[OnlyOne]
public sealed class AbilityBar : Component
{
    /// <summary>Number of slots that a hero has at first. A gift may add another.</summary>
    public const int BaseSlots = 5;

    public static readonly int SlotCount = AbilityKey.OfSlots.Length;

    /// <summary>Names of the slots' keys and gamepad buttons.</summary>
    public static readonly string[]
        SlotKeys = [.. AbilityKey.OfSlots.Select(static slotKey => slotKey.Key.ToString())],
        PadKeys = [.. AbilityKey.OfSlots.Select(static slotKey => slotKey.Pad)];

    private readonly ActiveAbility?[] slots = new ActiveAbility?[SlotCount];

    /// <summary>Number of slots that the hero may use.</summary>
    public int Capacity { get; set; } = BaseSlots;

    public int FreeSlots => slots.Take(Capacity).Count(static slot => slot == null);

    public bool HasAny => Array.Exists(slots, static slot => slot != null);

    public static AbilityBar For(SceneObject host) => host.Add<AbilityBar>();

    /// <summary>Whether a slot is free for a new ability, or the hero already has this one.</summary>
    public static bool HasFreeSlot<T>(BoonContext hero)
        where T : ActiveAbility =>
        hero.Owned<T>() != null || For(hero.Hero.Owner).FreeSlots > 0;

    /// <summary>Puts an ability into the first free slot. If there is none, the ability can't be used.</summary>
    public void Register(ActiveAbility ability)
    {
        if (Array.IndexOf(slots, ability) >= 0) return;
        var freeSlot = Array.FindIndex(slots, 0, Capacity, static slot => slot == null);
        if (freeSlot < 0)
        {
            Log.Warning($"[AbilityBar] no free slot for {ability.AbilityName}; it will not be usable");
            return;
        }
        slots[freeSlot] = ability;
        ability.Slot = freeSlot;
        Log.Info($"[Roguelike] ability bound: slot {freeSlot} [{SlotKeys[freeSlot]}] {ability.AbilityName}");
    }

    public ActiveAbility? Get(int slot) => slot >= 0 && slot < SlotCount ? slots[slot] : null;

    /// <summary>Returns the foe whom an ability forces the hero to target, or null.</summary>
    public CombatTargetComponent? ForcedTarget()
    {
        foreach (var ability in slots)
        {
            var target = ability != null ? ability.ForcedTarget : null;
            if (target != null && target.IsAlive) return target;
        }
        return null;
    }

    /// <summary>Whether the slot's ability is ready, or the rest of its cooldown can be paid for with health.</summary>
    public bool CanUse(int slot)
    {
        var ability = Get(slot);
        if (ability == null || !ability.CanUse()) return false;
        var price = Get<BloodPriceSkill>();
        return ability.IsReady || price != null && price.CanPay();
    }

    /// <summary>Uses a slot's ability. If its cooldown isn't over, the hero pays with health, or nothing happens.</summary>
    public IEnumerator<Wait> Use(int slot)
    {
        var ability = Get(slot);
        if (ability == null) yield break;
        if (ability.ReadyIn > 0)
        {
            var price = Get<BloodPriceSkill>();
            if (price == null || !price.Pay()) yield break;
        }
        ability.MarkUsed();
        JuiceKit.PlayEverywhere(SharedSound.Ability, Transform.Position);
        Log.Info($"[Roguelike] ability used: {ability.AbilityName} by {Name}");
        yield return Wait.For(ability.Execute());
    }

    /// <summary>Empties all slots, for checks that try out one ability after another.</summary>
    public void ClearForAudit() => Array.Clear(slots);
}
