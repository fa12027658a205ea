using Engine;
using Engine.Desktop;
using Harness.Online;
using Orvane;

if (args is ["service", ..]) return ServiceCommand.Run(args[1..]);
var (scene, answer) = Opening.Of(args);
if (scene is null)
{
    Console.WriteLine(answer);
    return 2;
}
Moments.Open(scene);

if (!Platform.Current.HasGraphics) return Undrawn.Run();

using var window = DesktopWindow.Open("Orvane", 1280, 720);
using SoundDevice sound = new();
using DeviceInput input = new(window);
return window.Run();
