namespace Roguelike.Feel;

/// <summary>The kit of sounds, warning markers and effects that heroes, foes and props call. Without a kit in the scene every call is silent.</summary>
public sealed partial class JuiceKit : Component
{
    public static Mesh? BoulderMesh => null;

    public static Material? BoulderMaterial => null;

    public static Mesh? MillstoneMesh => null;

    public static Shader? AdditiveShader => null;

    public static Shader? AlphaShader => null;

    public static void PlayClip(string evt, SoundClip? clip, Vector3 position, float volume, float pitch, int priority, float spatial, float minInterval) { }

    public static void PlayHit(Vector3 position, bool crit, bool pierce, bool crowd) { }

    public static void PlaySwing(Vector3 position, int comboStep, bool connected) { }

    public static AudioSource? PlayHeavyCharge(Vector3 position) => null;

    public static void PlayHeavyRelease(Vector3 position, float chargeT, bool connected) { }

    public static void PlayWhirlwind(Vector3 position) { }

    public static void PlayDodge(Vector3 position) { }

    public static void PlayGuardRaise(Vector3 position) { }

    public static void PlayClang(Vector3 position) { }

    public static void PlayBlock(Vector3 position) { }

    public static void PlayKinParry(Vector3 position) { }

    public static void PlayHeroPain(Vector3 position, float healthShare) { }

    public static void PlayHeroFall(Vector3 position) { }

    public static void PlayThrow(Vector3 position, bool light) { }

    public static void PlayKnifeDraw(Vector3 position) { }

    public static void PlayShatter(Vector3 position) { }

    public static void PlayEnemySwing(Vector3 position) { }

    public static void PlayAllySwing(Vector3 position) { }

    public static void PlayThrallPain(Vector3 position, int seed) { }

    public static void PlayThrallDeath(Vector3 position, int seed) { }

    public static void PlayWarCry(Vector3 position, int seed) { }

    public static void PlayGiantSwing(Vector3 position, int seed) { }

    public static void PlayGiantPain(Vector3 position, int seed) { }

    public static void PlayGiantShout(Vector3 position, int seed) { }

    public static void PlayGiantDeath(Vector3 position, int seed) { }

    public static void PlayRoar(Vector3 position, int seed) { }

    public static void PlayChainCast(Vector3 position) { }

    public static void PlayWoodBreak(Vector3 position, float pitch) { }

    public static void PlayWoodThud(Vector3 position, float pitch) { }

    public static void PlaySlam(Vector3 position) { }

    public static void PlayStoneHit(Vector3 position) { }

    public static void PlayCrumble(Vector3 position) { }

    public static void PlayAbility(Vector3 position) { }

    public static void PlayWarDrum(float volley) { }

    public static void PlayChest() { }

    public static void PlayBoonPick() { }

    public static void PlayHorn() { }

    public static void PlayDrums() { }

    public static void PlayWaveClear() { }

    public static void StartWarBed() { }

    public static void StopWarBed() { }

    public static void PlaySeskaStep(Vector3 position) { }

    public static void PlaySeskaRustle(Vector3 position) { }

    public static void PlaySeskaLeap(Vector3 position) { }

    public static void PlaySeskaLand(Vector3 position) { }

    public static void PlaySeskaDraw(Vector3 position) { }

    public static void PlaySeskaSpin(Vector3 position) { }

    public static void PlaySeskaGuard(Vector3 position) { }

    public static void PlaySeskaDeath(Vector3 position) { }

    public static void PlaySeskaClatter(Vector3 position) { }

    public static void PlaySeskaSweep(Vector3 position, int index) { }

    public static void PlaySeskaHit(Vector3 position, bool knee) { }

    public static void Slash(Vector3 position, Quaternion rotation, bool heavy, float scale) { }

    public static void Blood(Vector3 position, Vector3 forward, bool heavy, bool crit, float body) { }

    public static void Blood(Vector3 position) { }

    public static void SlamDust(Vector3 position, float scale) { }

    public static void RewardGlow(Vector3 position) { }

    public static void AttachLoop(SceneObject host, LoopKind kind, float volume, float pitch) { }

}
