namespace Roguelike.Feel;

/// <summary>What the bow, its arrows and the class looks show.</summary>
public static partial class BowVisual
{
    public static void Dress(PlayerController hero, HeroClass heroClass) => HeroClassVisual.Dress(hero.Get<RigAnimator>(), heroClass);

    public static SceneObject MakeArrow(bool heavy, bool fire, Vector3 at, Quaternion facing, bool knife)
    {
        SceneObject arrow = new(knife ? "Knife" : "Arrow");
        arrow.Transform.Place(at, facing);
        return arrow;
    }

    public static void Cue(BowCue cue, Vector3 at, float drawT) { }

    public static void PlayCue(BowCue cue, Vector3 at, float drawT) { }

    public static void FullDraw(PlayerController hero) { }
}
