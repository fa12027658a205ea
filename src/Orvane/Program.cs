using Engine;
using Engine.Desktop;
using Orvane;

var (scene, answer) = Opening.Of(args);
if (scene is null)
{
    Console.WriteLine(answer);
    return args.Length > 1 ? 2 : 0;
}
Moments.Open(scene);

if (!Platform.Current.HasGraphics)
{
    // Nobody looks on: time runs as fast as the processor.
    Clock.FixedFrame = 1 / 60f;
    while (Game.ExitCode is null) Game.Step();
    return Game.ExitCode.Value;
}

using var window = DesktopWindow.Open("Orvane", 1280, 720);
using SoundDevice sound = new();
using DeviceInput input = new(window);
return window.Run();
