using Engine;
using Engine.Desktop;
using Harness.Battlefield;
using Harness.Gallery;
using Orvane;
using Roguelike.Casting;

Moments.Open(LandTour.Begin() ?? (GalleryScene.IsAsked ? GalleryScene.Name : ValleyScene.Name));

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
