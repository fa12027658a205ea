namespace Battlefield.Hud;

/// <summary>Darkens the page behind a question, and catches every press beside the question.</summary>
public static class Scrim
{
    public static Box Over(Box page, string name)
    {
        var scrim = page.Image(name, null, new(.035f, .025f, .018f, .78f));
        scrim.TakesPointers = true;
        return scrim.Box;
    }
}
