import { Activity } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { files } from "../../platform/files";
import { emptyPlace } from "../../testing/place";
import { UserAvatar } from "../UserAvatar";
import { ResolvedImage } from "./ResolvedImage";

const PATH = "media/kitchen/shelf.svg";
const PICTURE =
  '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40"><rect width="40" height="40"/></svg>';

const root = emptyPlace();
beforeEach(async () => {
  await files.remove("media");
});

test("an image that could not be loaded is loaded again, at the same address", async () => {
  const reload = vi.fn();
  const style = { width: 200, height: 200 };
  root.render(<ResolvedImage uri={`file://${PATH}`} uriResolverDetails={{ reload }} style={style} />);
  const retry = page.getByRole("button", { name: "Error loading photo, tap to retry" });
  await expect.element(retry).toBeVisible();

  await files.write(PATH, new Blob([PICTURE], { type: "image/svg+xml" }));
  await retry.click();
  await expect.element(retry).not.toBeInTheDocument();
  expect(reload).toHaveBeenCalledOnce();
  expect(document.querySelector("img")?.src).toMatch(/^blob:/);
});

test("somebody's new photo is shown where the old one could not be", async () => {
  const show = (uri: string) =>
    root.render(<UserAvatar accessibilityLabel="Bo" firstName="Bo" lastName="Ek" uri={uri} />);
  show("media/missing.jpg");
  const avatar = page.getByRole("img", { name: "Bo" });
  await expect.element(avatar).toHaveTextContent("BE");
  await files.write(PATH, new Blob([PICTURE], { type: "image/svg+xml" }));
  show(PATH);
  await expect.element(avatar).not.toHaveTextContent("BE");
});

test("a photo is there again after a screen has rested, and when its file comes back", async () => {
  await files.write(PATH, new Blob([PICTURE], { type: "image/svg+xml" }));
  const show = (mode: "visible" | "hidden", uri: string | null = PATH) =>
    root.render(
      <Activity mode={mode}>
        <UserAvatar accessibilityLabel="Bo" firstName="Bo" lastName="Ek" uri={uri} />
      </Activity>,
    );
  const getAddress = () => document.querySelector("img")?.src;
  show("visible");
  await expect.poll(getAddress).toMatch(/^blob:/);
  for (const leave of [() => show("hidden"), () => show("visible", null)]) {
    const former = getAddress();
    leave();
    await expect.poll(getAddress).not.toBe(former);
    show("visible");
    await expect.poll(getAddress).toMatch(/^blob:/);
    expect(getAddress()).not.toBe(former);
  }
});

test("a person shows by photo, initials or icon", async () => {
  root.render(
    <>
      <UserAvatar accessibilityLabel="Both" firstName="ann" lastName="lee" />
      <UserAvatar accessibilityLabel="Photo" firstName="Bo" lastName="Ek" uri="media/missing.jpg" />
      <UserAvatar accessibilityLabel="One" firstName="Ann" />
    </>,
  );
  await expect.element(page.getByRole("img", { name: "Both" })).toHaveTextContent("AL");
  await expect.element(page.getByRole("img", { name: "Photo" })).toHaveTextContent("BE");
  await expect.element(page.getByRole("img", { name: "One" })).not.toHaveTextContent("A");
});
