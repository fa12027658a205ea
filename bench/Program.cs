Casts.Run();
Particles.Run();
return 0;
