namespace Roguelike.Skills;

/// <summary>Armour for as long as a certain condition holds.</summary>
public abstract class StanceSkill : SkillBehaviour
{
    protected bool Standing { get; private set; }

    /// <summary>Name under which the hero's armour is kept.</summary>
    protected abstract string Source { get; }

    protected abstract float Armor { get; }

    protected override void Unsubscribe() => LeaveStance();

    /// <summary>Gives the hero his armour, with a shout.</summary>
    protected void EnterStance(string shout, Colour colour)
    {
        Standing = true;
        Hero.Protection.SetArmor(Source, Armor);
        Announce(shout, colour);
    }

    protected void LeaveStance()
    {
        if (!Standing) return;
        Standing = false;
        Hero.Protection.Clear(Source);
    }
}
