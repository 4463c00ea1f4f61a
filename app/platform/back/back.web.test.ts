import { expect, it, onTestFinished, vi } from "vitest";
import { back } from ".";

const standsAt = (position: number) =>
  vi.waitFor(() => expect(window.history.state).toMatchObject({ position }));

/** The module as the page has it that is loaded where three entries were left. */
const loadAgain = async (type: NavigationTimingType): Promise<typeof back> => {
  for (const position of [-1, 0, 1]) window.history.pushState({ run: 1, position }, "");
  const load = vi.spyOn(performance, "getEntriesByType").mockReturnValue([{ type } as never]);
  onTestFinished(() => load.mockRestore());
  const address = import.meta.url.replace(/[^/]*$/, `index.web.ts?${type}`);
  return ((await import(/* @vite-ignore */ address)) as typeof import(".")).back;
};

it("goes on with the entries that are there when the page is loaded again", async () => {
  const reloaded = await loadAgain("reload");
  const { length } = window.history;
  const heard = vi.fn<(position: number) => boolean>(() => true);
  onTestFinished(reloaded.subscribe(heard));
  reloaded.moveTo(0);
  await standsAt(0);
  window.history.back();
  await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith(-1));
  await standsAt(0);
  expect(window.history).toHaveLength(length);
});

it("hears of each Back from the first route, also after one that came before it", async () => {
  const heard = vi.fn<(position: number) => boolean>(() => {
    back.moveTo(0);
    return false;
  });
  onTestFinished(back.subscribe(heard));
  window.history.pushState("left by an earlier run", "");
  for (const times of [1, 2]) {
    window.history.back();
    await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(times));
    expect(heard).toHaveBeenLastCalledWith(-1);
    await standsAt(0);
  }
});

it("makes its entries anew in Safari with the next tap, as its Back passes over those made without one", async () => {
  const vendor = vi.spyOn(navigator, "vendor", "get").mockReturnValue("Apple Computer, Inc.");
  onTestFinished(() => vendor.mockRestore());
  const heard = vi.fn<(position: number) => boolean>(() => true);
  onTestFinished(back.subscribe(heard));
  back.moveTo(0);
  window.history.back();
  await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith(-1));
  await standsAt(0);
  back.moveTo(2);
  const { run } = window.history.state;
  for (const _tap of [1, 2]) {
    document.body.click();
    expect(window.history.state).toEqual({ run: run + 1, position: 2 });
  }
  window.history.back();
  await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith(1));
  await standsAt(2);
});

it("hears of Back also after a way back that was longer than the browser remembers", async () => {
  const heard = vi.fn<(position: number) => boolean>(() => true);
  onTestFinished(back.subscribe(heard));
  document.body.click();
  back.moveTo(70);
  await standsAt(70);
  back.moveTo(3);
  await standsAt(3);
  window.history.back();
  await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith(2));
});

it("never leads to the old entries of a restored tab, each of which would load the page again", async () => {
  const restored = await loadAgain("back_forward");
  restored.moveTo(0);
  expect(window.history.state).toEqual({ run: performance.timeOrigin, position: 0 });
});
