namespace Roguelike.Rig;

/// <summary>
/// The paths of weapons through the air. Each key has a time of the clip, a direction seen from the body (right, up, forward), and how
/// far the arm reaches after it.
/// </summary>
internal static class BladePaths
{
    public static readonly BladeKey[]
        Tucked = BladeKey.Held(.3f, .62f, -.73f),
        Carry = BladeKey.Held(.6f, .15f, -.8f),
        Flinch = BladeKey.Held(.3f, -.45f, .85f),
        Cleave =
        [
            new(clip: .12f, x: .85f, y: .1f, z: .5f), new(.21f, .35f, .85f, -.4f), new(.235f, .2f, .75f, .6f, reach: .3f),
            new(.255f, -.25f, -.3f, .92f, .6f), new(.3f, -.75f, -.55f, .35f, .2f), new(.37f, -.7f, -.6f, -.3f),
        ],
        Backhand =
        [
            new(.4f, -.6f, .6f, -.5f), new(.44f, -.85f, .3f, .4f, .3f), new(.48f, .25f, -.1f, .96f, .6f),
            new(.52f, .85f, .15f, .4f, .2f), new(.56f, .75f, .45f, -.3f),
        ],
        Overhead =
        [
            new(.15f, .6f, .2f, .75f), new(.45f, .3f, .75f, -.5f), new(.66f, .1f, .55f, -.83f), new(.71f, .1f, .45f, -.89f),
            new(.78f, .05f, 1, .05f, .3f), new(.85f, -.05f, -.3f, .95f, .7f), new(.88f, -.1f, -.8f, .6f, .4f),
        ],
        AxeOnShoulder = BladeKey.Held(.1f, .45f, -.9f),
        AxeLow = BladeKey.Held(.25f, -.55f, .8f),
        AxeChop =
        [
            new(0, .1f, .8f, .6f), new(.2f, .2f, .9f, -.3f), new(.455f, .3f, .5f, -.8f), new(.59f, .4f, .9f, .1f, .2f),
            new(.636f, .2f, .85f, .5f, .5f), new(.682f, .12f, -.35f, .93f, .7f), new(.773f, .22f, -.7f, .68f, .3f),
            new(1, .22f, -.7f, .68f),
        ],
        AxeBackhand =
        [
            new(0, -.25f, -.75f, .6f), new(.042f, -.5f, -.45f, .75f, .3f), new(.125f, -.85f, -.05f, -.45f, .6f),
            new(.146f, -.9f, .1f, .2f, .5f), new(.171f, .1f, .05f, 1, .8f), new(.198f, .85f, .2f, .45f, .4f),
            new(.25f, .45f, .85f, -.3f), new(.567f, .6f, .5f, -.6f), new(1, .25f, -.55f, .8f),
        ],
        AxeOverhead =
        [
            new(0, .45f, .85f, -.3f), new(.1f, .3f, .9f, -.3f), new(.175f, 0, .3f, -.95f), new(.2f, 0, .9f, .45f, .3f),
            new(.225f, 0, -.4f, .92f, .8f), new(.25f, 0, -.5f, .85f, .4f), new(.45f, .05f, -.5f, .85f), new(1, .25f, -.55f, .8f),
        ],
        AxeSweep =
        [
            new(0, .2f, .9f, -.3f), new(.435f, .35f, .15f, -.9f), new(.478f, .6f, .6f, -.5f), new(.565f, .95f, .2f, -.2f, .2f),
            new(.652f, .8f, -.1f, .6f, .6f), new(.739f, -.5f, -.05f, .85f, .8f), new(.826f, -.95f, -.05f, .2f, .5f),
            new(.913f, -.65f, .7f, .25f, .2f), new(1, -.65f, .7f, .25f),
        ],
        KinzhalGuard = BladeKey.Held(.1f, .25f, .96f),
        KinzhalMove = BladeKey.Held(.25f, -.55f, .8f),
        KinzhalIdle = BladeKey.Held(.2f, -.25f, .95f),
        KinzhalCross =
        [
            new(0, .1f, .25f, .96f), new(.2f, .05f, .1f, 1, .5f), new(.25f, 0, .05f, 1, .8f), new(.433f, .05f, .1f, 1, .3f),
            new(1, .1f, .25f, .96f),
        ],
        KinzhalHook =
        [
            new(0, .1f, .25f, .96f), new(.156f, .85f, .35f, -.4f), new(.22f, .9f, .1f, .4f, .4f), new(.25f, -.2f, 0, .98f, .8f),
            new(.29f, -.7f, -.1f, .7f, .4f), new(.344f, -.6f, -.35f, .7f, .2f), new(.5f, -.3f, -.3f, .9f), new(1, .1f, .25f, .96f),
        ],
        KinzhalThrow =
        [
            new(0, .1f, .25f, .96f), new(.258f, .3f, .5f, -.8f), new(.339f, .2f, .4f, .9f, .5f), new(.452f, .1f, -.3f, .95f),
            new(1, .25f, -.55f, .8f),
        ],
        KinzhalLunge =
        [
            new(0, -.8f, .1f, -.5f), new(.25f, -.6f, .1f, .8f, .4f), new(.279f, .2f, .05f, 1, .9f), new(.346f, .9f, .1f, .3f, .4f),
            new(.382f, .8f, .2f, -.4f), new(1, .25f, -.55f, .8f),
        ],
        SweepFromRight =
            [new(.1f, .7f, .6f, -.4f), new(.28f, 1, .15f, -.25f, .4f), new(.335f, 0, -.45f, 1, 1), new(.4f, -1, -.25f, .25f, .6f)],
        SweepFromLeft =
            [new(.1f, -.7f, .6f, -.4f), new(.28f, -1, .15f, -.25f, .4f), new(.335f, 0, -.45f, 1, 1), new(.4f, 1, -.25f, .25f, .6f)],
        GuardUp = BladeKey.Held(-.3f, 1, .9f, .6f),
        Thrust = [new(.1f, .3f, .1f, -1), new(.28f, .2f, .05f, -1, .2f), new(.335f, 0, -.35f, 1, 1), new(.4f, 0, -.38f, 1, 1)];
}
