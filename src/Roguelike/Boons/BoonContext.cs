namespace Roguelike.Boons;

/// <summary>A hero as a boon sees him.</summary>
public readonly record struct BoonContext(PlayerController Hero)
{
    public HeroClass Class => Hero.Class;

    public RoguelikeStats Stats => Hero.Stats!;

    public HealthComponent Health => Hero.Health!;

    public BoonInventory Inventory => BoonInventory.For(Hero.Owner);

    public static implicit operator BoonContext(PlayerController hero) => new(hero);

    public int StacksOf(string id) => Inventory.StacksOf(id);

    public bool Has(string id) => StacksOf(id) > 0;

    /// <summary>The skill of that kind which the hero already has.</summary>
    public T? Owned<T>()
        where T : SkillBehaviour =>
        Hero.Get<T>();

    /// <summary>Teaches a skill, or raises it by a level.</summary>
    public T Skill<T>()
        where T : SkillBehaviour, new()
    {
        var skill = Owned<T>();
        if (skill == null) return Hero.Owner.Add<T>();
        skill.AddStack();
        return skill;
    }
}
