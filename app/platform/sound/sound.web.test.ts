import { expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { sounds } from ".";

test("sounds long after the last tap, also in Safari, where only players may that were loaded in a tap", async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, "play");
  const playSound = async () => (await sounds.load("short_beep_1.mp3")).play();
  play.mockRejectedValueOnce(new DOMException("Nobody has touched the page", "NotAllowedError"));
  expect(await playSound()).toBe(false);

  const load = vi.spyOn(HTMLMediaElement.prototype, "load");
  await userEvent.click(document.body);
  const allowed = [...load.mock.contexts];
  play.mockClear();
  for (const _ of ["in the evening", "in the morning"])
    expect(await Promise.all([playSound(), playSound(), playSound()])).toEqual([true, true, true]);
  expect(play.mock.contexts.filter((player) => !allowed.includes(player))).toEqual([]);
});

test("plays a sound to its end, until it is told to stop, or until the system pauses it", async () => {
  // A page makes no sound before somebody has touched it.
  await userEvent.click(document.body);
  const once = await sounds.load("pager.mp3");
  expect(await once.play()).toBe(true);
  const ending = new AbortController();
  const again = (await sounds.load("pager.mp3")).play({ repeat: true, signal: ending.signal });
  ending.abort();
  expect(await again).toBe(true);

  const start = vi.spyOn(HTMLMediaElement.prototype, "play");
  const paused = (await sounds.load("pager.mp3")).play({ repeat: true });
  await start.mock.results[0]?.value;
  (start.mock.contexts[0] as HTMLMediaElement).pause();
  expect(await paused).toBe(true);
  await expect(sounds.load("nothing.mp3")).rejects.toThrow();
});
