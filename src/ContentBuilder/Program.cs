// content/ → build/data/. With --draw, one drawing → PNG.
if (args is ["--draw", .. var rest])
{
    Pictures.Draw(rest);
    return;
}

Pictures.Build("content", "build/data");
Avatars.Build("content", "build/data");
