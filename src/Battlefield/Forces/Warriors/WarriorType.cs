namespace Battlefield.Forces;

public enum WarriorType
{
    Builder = 0,
    Archer = 1,
    Swordsman = 2,
}
