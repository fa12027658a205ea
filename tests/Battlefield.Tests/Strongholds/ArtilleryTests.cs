using System.Numerics;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Engine;

namespace Battlefield.Tests.Strongholds;

public sealed class ArtilleryTests
{
    private readonly Tower tower;
    private readonly ArtilleryWeaponAnimation weapon;

    public ArtilleryTests()
    {
        _ = new Field();
        Template template = new("Tower", static made =>
        {
            made.Add<Tower>();
            SceneObject deck = new("Mount", made.Transform);
            var mount = deck.Add<DeckWeapon>();
            mount.ProfileIndex = 1;
            mount.ProjectileTemplate = new("Stone", static stone => stone.Add<Projectile>());
            deck.Add<ArtilleryWeaponAnimation>().Mechanism = Content.Strongholds.Siege.ArtilleryMechanism.Trebuchet;
        });
        tower = template.Spawn(Vector3.Zero, Quaternion.Identity).Get<Tower>()!;
        weapon = tower.Owner.GetInChildren<ArtilleryWeaponAnimation>()!;
        tower.SetOwnerVillage(Field.Village(new(0, 0, 40)));
        tower.Level.SetLevel(4);
        tower.Level.ApplyCurrentLevel();
    }

    [Fact]
    public void A_mount_that_faces_away_is_aligned_after_two_seconds()
    {
        var turn = Quaternion.Identity;
        var errors = Enumerable.Range(0, 100).Select(_ => MountAim.Turn(ref turn, new(0, 5, -9), Vector3.UnitY, 90 * .02f)).ToArray();
        Assert.Equal(90, errors[49], .1f);
        Assert.InRange(errors[98], 1.5f, 2);
        Assert.Equal(0, errors[99], .1f);
        Assert.Equal(0, MountAim.Turn(ref turn, new(0, 7, 0), Vector3.UnitY, 90));
    }

    [Fact]
    public void The_stone_leaves_with_the_swing_and_lands_though_its_target_has_died()
    {
        Fighter first = Field.Dummy(new(0, 0, 12), 100), second = Field.Dummy(new(1, 0, 13), 1000);
        Field.Run(.4f);
        Assert.True(weapon.IsWindingUp);
        first.Target.Receiver.ApplyDamage(new(1000));
        Field.Run(.2f);
        Assert.Equal(1000, second.Health.CurrentHealth);
        Field.Run(3);
        Assert.Equal(1000 - 75 * 5, second.Health.CurrentHealth);
    }

    [Fact]
    public void A_tower_that_changes_hands_calls_the_shot_off()
    {
        var foe = Field.Dummy(new(0, 0, 12), 1000);
        Field.Run(.4f);
        Assert.True(weapon.IsWindingUp);
        tower.SetOwnerVillage(null);
        Field.Run(.05f);
        Assert.False(weapon.IsCycling);
        Field.Run(3);
        Assert.Equal(1000, foe.Health.CurrentHealth);
    }
}
