import { expect, it, vi } from "vitest";
import { back } from ".";

it("hears of each Back from the first route, also after one that came before it", async () => {
  const heard = vi.fn<(position: number) => boolean>(() => {
    back.moveTo(0);
    return false;
  });
  back.subscribe(heard);
  window.history.pushState("left by an earlier run", "");
  for (const times of [1, 2]) {
    window.history.back();
    await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(times));
    expect(heard).toHaveBeenLastCalledWith(-1);
  }
});

it("hears of Back also after a way back that was longer than the browser remembers", async () => {
  const heard = vi.fn<(position: number) => boolean>(() => true);
  back.subscribe(heard);
  back.moveTo(70);
  back.moveTo(3);
  window.history.back();
  await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith(2));
});
