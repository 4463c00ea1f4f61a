/*
 * Lets the web `videoStills` load a media source that never fills, under a stopped clock, and
 * checks that progress events put the failure off and that silence brings it.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { videoStills } from ".";
import { stopClock } from "../../testing/clock";

test("a film goes without its picture once nothing of it has come for ten seconds", async () => {
  const time = stopClock();
  const create = vi.spyOn(document, "createElement");
  // A film that nobody fills.
  const address = URL.createObjectURL(new MediaSource());
  onTestFinished(() => {
    create.mockRestore();
    URL.revokeObjectURL(address);
  });
  const failed = vi.fn<(error: unknown) => void>();
  const still = videoStills.get(address).catch(failed);
  // `get` creates its element before its first `await`, so the spy already has it here.
  const video = create.mock.results[0]?.value as HTMLVideoElement;
  // Three rounds make 27 seconds, but no single silence reaches ten.
  for (let part = 0; part < 3; part++) {
    await time.advance(9000);
    video.dispatchEvent(new Event("progress"));
  }
  await time.advance(9000);
  expect(failed).not.toHaveBeenCalled();
  await time.advance(1000);
  await still;
  expect(failed).toHaveBeenCalledOnce();
});
