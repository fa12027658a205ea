using Engine;
using Engine.Desktop;
using Orvane;

var opening = Opening.Read([.. Platform.Current.Arguments.Skip(1)]);
if (opening.Scene is not { } scene)
{
    (opening.IsMistake ? Console.Error : Console.Out).WriteLine(opening.Answer);
    return opening.IsMistake ? 1 : 0;
}
Moments.Open(scene);
if (!Platform.Current.HasGraphics) return Undrawn.Run();

using var window = DesktopWindow.Open("Orvane", 1280, 720);
using SoundDevice sound = new();
using DeviceInput input = new(window);
return window.Run();
