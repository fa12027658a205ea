using Battlefield.Campaign;
using Engine.Canvas;
using Harness.Roguelike;
using Varrow.Online;

namespace Harness.Online;

/// <summary>
/// Walks through everything that needs the online service, against the stand-in, and photographs each panel as it is signed out,
/// at work, signed in, failing and asking again: on a wide screen and a tall one, in two languages. ONLINE switches it on.
/// </summary>
public sealed partial class OnlineTour : Component
{
    private static readonly (int Wide, int High)[] Shapes = [(1280, 720), (720, 1280)];
    private static readonly UiLanguage[] Languages = [UiLanguage.English, UiLanguage.Russian];

    private const string Mail = "zelim@aul.example", Password = "tower-and-pass";

    private static StandInService service = null!;

    private TaskCompletionSource<ServiceAnswer?>? held;
    private string prefix = "";

    /// <summary>Begins when somebody asked for it, before the first scene looks for a service.</summary>
    public static void TryLaunch()
    {
        if (HarnessVariable.Text("ONLINE").Length == 0) return;
        service = new();
        Platform.Current.SetVariable(SupabaseConfig.UrlVariable, service.Url);
        Platform.Current.SetVariable(SupabaseConfig.KeyVariable, StandInService.Key);
        Game.Lasting.Add("Online tour").Add<OnlineTour>();
    }

    protected override void OnStart() => Run(Tour());

    protected override void OnDestroy() => service.Dispose();

    private IEnumerator<Wait> Tour()
    {
        foreach (var (wide, high) in Shapes)
            foreach (var language in Languages)
            {
                UiLocalization.Select(language);
                Screen.Resize(wide, high);
                prefix = $"{(wide > high ? "wide" : "tall")}-{language.Code()}-";
                yield return Wait.For(Campaign());
            }
        Log.Info("[OnlineTour] run finished");
        Game.Quit();
    }

    private IEnumerator<Wait> Campaign()
    {
        Game.Load(CampaignScenes.Map);
        yield return Wait.RealSeconds(1);
        yield return Wait.For(Shot("map"));
        Press("SIGN IN");
        yield return Wait.For(Shot("account-signed-out"));
        Type("Email", Mail);
        Type("Password", "wrong one");
        Hold();
        Press("Sign in");
        yield return Wait.For(Shot("account-working"));
        LetGo();
        yield return Wait.For(Shot("account-failing"));
        Type("Password", Password);
        Press("Create account");
        yield return Wait.For(Shot("account-signed-in"));
        Press("Sign out");
        yield return Wait.For(Shot("account-signed-out-again"));
        service.Forget();
    }

    /// <summary>Lets every request wait until it is let go.</summary>
    private void Hold()
    {
        held = new();
        service.Fault = _ => held.Task;
    }

    private void LetGo()
    {
        service.Fault = null;
        held!.SetResult(null);
    }

    private static void Press(string name)
    {
        var button = Button.All.LastOrDefault(button => button.Name == name);
        if (button != null) button.Click();
        else Log.Error($"[OnlineTour] there is no button \"{name}\"");
    }

    private static void Type(string hint, string text)
    {
        var field = Find.All<TextField>().Last(field => field.Name == hint);
        field.Text = text;
    }

    private IEnumerator<Wait> Shot(string name)
    {
        yield return Wait.RealSeconds(.7f);
        Screenshot.SaveNext(Path.Combine(Directory.CreateDirectory(HarnessVariable.Text("OUT")).FullName, prefix + name + ".jpg"));
        for (var i = 0; i < 2; i++) yield return Wait.Frame;
    }
}
