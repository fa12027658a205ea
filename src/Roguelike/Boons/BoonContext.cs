namespace Roguelike.Boons;

/// <summary>A hero, with all that a boon may ask about or change.</summary>
public readonly record struct BoonContext(PlayerController Hero)
{
    public HeroClass Class => Hero.Class;

    public RoguelikeStats Stats => Hero.Stats;

    public HealthComponent Health => Hero.Health!;

    public BoonInventory Inventory => BoonInventory.For(Hero.Owner);

    public static implicit operator BoonContext(PlayerController hero) => new(hero);

    public int StacksOf(string id) => Inventory.StacksOf(id);

    public bool Has(string id) => StacksOf(id) > 0;

    /// <summary>Returns the hero's skill of this type, or null.</summary>
    public T? Owned<T>()
        where T : SkillBehaviour =>
        Hero.Get<T>();

    /// <summary>Teaches the hero a skill, or raises it by a level if he has it.</summary>
    public T Skill<T>()
        where T : SkillBehaviour, new()
    {
        var skill = Owned<T>();
        if (skill == null) return Hero.Owner.Add<T>();
        skill.AddStack();
        return skill;
    }
}
