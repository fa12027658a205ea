namespace Roguelike.Skills;

/// <summary>Armour for as long as a certain condition holds.</summary>
public abstract class StanceSkill : SkillBehaviour
{
    protected bool Standing { get; private set; }

    protected abstract string Source { get; }

    protected abstract float Armor { get; }

    protected override void Unsubscribe() => LeaveStance();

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
