Casts.Run();
return 0;
