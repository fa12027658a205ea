using System.Numerics;
using Engine.Canvas;
using Harness.Roguelike;

namespace Harness.Gallery;

// Exhibits of a run: a hero stands on a stage, and the exhibit appears around him or over the picture.
internal static partial class Exhibits
{
    private const float Undying = 1e6f;

    private static Exhibit[] RunExhibits =>
    [
        Around("warnings", Warnings),
        Around("chest", static hero =>
            hero.Run(Open(HoardTemplates.Chest.Spawn(new(0, 0, 5), Rotations.About(Vector3.UnitY, 180)).Get<RewardChest>()!))),
        .. BossFight.Names.Select(static boss => Around(boss, hero => Fight(hero, boss))),
        Over("combo", static page =>
        {
            ComboView view = new(page, touch: false);
            var began = Clock.Now;
            return () => view.Show((int)((Clock.Now - began) * 5) % 32);
        }),
        Over("deed", static page =>
        {
            DeedToast toast = new(page);
            foreach (var (deed, place) in DeedCatalog.All.Select(static (deed, place) => (deed, place)))
                toast.Add(new(deed, place % DeedCatalog.Tiers + 1, DeedCatalog.Pay(deed, place % DeedCatalog.Tiers)));
            return () => toast.Refresh(standsLower: false);
        }),
        Over("cards", static page =>
        {
            RewardPanel panel = new(page, new(StoneBronzeUiTheme.Skin), new(), new(page));
            Deal(0);
            return () =>
            {
                panel.Layout();
                panel.ReadKeys();
            };

            // A choice is followed by the next three cards.
            void Deal(int first) => panel.Offer(
                [.. BoonCatalog.All.Skip(first % BoonCatalog.All.Count).Take(3).Select(RewardChoice.From)], _ => Deal(first + 3));
        }),
        Over("map", static page =>
        {
            var map = RouteMapView.Create(new(StoneBronzeUiTheme.Skin), page, bottom: 60, top: 60, shiftX: 0);
            map.Show();
            return static () => { };
        }),
    ];

    private static Exhibit Around(string name, Action<PlayerController> build) => new(
        name, _ =>
        {
            new SceneObject("JuiceKit").Add<JuiceKit>();
            DamagePopup.Prewarm(16);
            Task.Run(FightSounds.Prepare);
            var hero = new Stage().Hero;
            // The hero must be set up first.
            hero.Run(RunAfter(0, () =>
            {
                hero.Health!.SetCurrentAndMaxHealth(Undying, Undying);
                build(hero);
            }));
        },
        default, 0);

    /// <param name="show">Puts the exhibit on the page, and returns what to call in every frame.</param>
    private static Exhibit Over(string name, Func<Box, Action> show) => Around(name, hero =>
    {
        var page = UiFactory.Page(name, MathF.Min(Screen.Width / 1920f, Screen.Height / 1080f), 1);
        hero.Run(RunEachFrame(show(page)));
    });

    private static IEnumerator<Wait> RunEachFrame(Action frame)
    {
        while (true)
        {
            frame();
            yield return Wait.Frame;
        }
    }

    /// <summary>Shows every kind of warning side by side, again and again.</summary>
    private static void Warnings(PlayerController hero)
    {
        hero.Run(Again());

        static IEnumerator<Wait> Again()
        {
            const float seconds = 1.8f;
            while (true)
            {
                JuiceKit.DangerMarker(new(-4.5f, 0, 5), 2.2f, seconds);
                JuiceKit.DangerSector(new(0, 0, 3.5f), Vector3.UnitZ, 4, 120, seconds);
                JuiceKit.DangerLane(new(4.5f, 0, 2), Vector3.UnitZ, 8, 1.6f, seconds);
                yield return Wait.Seconds(seconds + .4f);
            }
        }
    }

    private static IEnumerator<Wait> Open(RewardChest chest)
    {
        yield return Wait.Seconds(1.5f);
        chest.Unseal();
    }

    private static void Fight(PlayerController hero, string boss)
    {
        var giant = BossFight.Raise(boss, final: true, static body => body.Spawn(new(0, 0, 7), Rotations.About(Vector3.UnitY, 180)));
        giant.Get<HealthComponent>()!.SetCurrentAndMaxHealth(Undying, Undying);
        hero.SetCameraFacing(0);
    }
}
