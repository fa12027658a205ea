using Engine;
using Engine.Desktop;
using Harness.Battlefield;
using Orvane;
using Roguelike.Casting;

Moments.Open(LandTour.Begin() ?? ValleyScene.Name);

if (!Platform.Current.HasGraphics) return Undrawn.Run();

using var window = DesktopWindow.Open("Orvane", 1280, 720);
using SoundDevice sound = new();
using DeviceInput input = new(window);
return window.Run();
