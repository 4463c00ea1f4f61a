import { beforeAll, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { getIdleSeconds } from "../core/application/activity";
import { recordFilm } from "../files/components/testFilm";
import { VideoController } from "../files/components/video/VideoController";
import { clock } from "../platform/clock";
import { files } from "../platform/files";
import { updateListsSettings } from "../state/settings/deviceSettings";
import { selectDeviceListsSettings } from "../state/settings/selectors";
import { drawScreen } from "../testing/screen";
import { SoundRepeatConfig } from "./notificationSounds";
import { playPastDueSound } from "./tasks/background/alertSounds";

beforeAll(async () => files.write("media/film.mp4", await recordFilm()));

test("an alert goes on beside a film, until somebody touches the device or switches it off", async () => {
  const { store } = drawScreen(
    <>
      <VideoController uri="media/film.mp4" />
      <button>Wipe</button>
    </>,
  );
  await expect.poll(() => document.querySelector("video")).not.toBeNull();
  Object.assign(document.querySelector("video") ?? {}, { loop: true });
  await page.getByRole("button", { name: "Play video" }).click();

  const play = vi.spyOn(HTMLMediaElement.prototype, "play");
  const isSounding = () => play.mock.contexts.some((sound) => sound instanceof Audio && !sound.paused);
  const set = (settings: Parameters<typeof updateListsSettings>[0]) =>
    store.dispatch(updateListsSettings(settings));
  for (const silence of [
    () => page.getByRole("button", { name: "Wipe" }).click(),
    () => userEvent.keyboard("{Shift}"),
    () => set({ tasksDueAlert: false }),
    () => set({ tasksDueRepeatConfig: SoundRepeatConfig.DoNotRepeat }),
  ]) {
    set({ tasksDueAlert: true, tasksDueRepeatConfig: SoundRepeatConfig.UntilUserInteraction });
    store.runTask(() => playPastDueSound(selectDeviceListsSettings(store.state)));
    await expect.poll(isSounding).toBe(true);
    vi.spyOn(clock, "now").mockReturnValue(clock.now() + 3600_000);
    await expect.poll(getIdleSeconds).toBe(0);
    expect(isSounding()).toBe(true);
    await silence();
    await expect.poll(isSounding).toBe(false);
  }
});
