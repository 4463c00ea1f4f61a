/*
 * Plays the local server with a WebSocket class that collects its connections, so that the test
 * itself sends port lists and closes the line. A server that never answered is not looked for
 * again, while one that did is tried after each delay, and its scale is told as gone and then as
 * back.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { driveClock } from "../../testing/clock";
import { virtualPorts } from "./virtualPorts";

const time = driveClock();
const RETRY_DELAY = 5000;

test("a scale of the local server is found again", async () => {
  const lines: EventTarget[] = [];
  vi.stubGlobal(
    "WebSocket",
    class extends EventTarget {
      constructor() {
        super();
        lines.push(this);
      }
    },
  );
  onTestFinished(() => {
    vi.unstubAllGlobals();
    localStorage.clear();
  });
  const say = (ports: readonly object[]) =>
    lines.at(-1)?.dispatchEvent(new MessageEvent("message", { data: JSON.stringify(ports) }));
  const end = () => lines.at(-1)?.dispatchEvent(new Event("close"));
  const told: (readonly [string, boolean])[] = [];
  virtualPorts.start(({ id }, isAttached) => told.push([id, isAttached]));

  await virtualPorts.getAttached();
  end();
  await time.advance(RETRY_DELAY);
  expect(lines, "nothing looks for a server that was never there").toHaveLength(1);

  await virtualPorts.getAttached();
  say([{ id: "scale", serial: "s" }]);
  end();
  // Tries without an answer lead to further ones: three connections after the first delay, four
  // after the second.
  for (const failed of [2, 3]) {
    await time.advance(RETRY_DELAY);
    expect(lines).toHaveLength(failed + 1);
    end();
  }
  await time.advance(RETRY_DELAY);
  say([{ id: "scale", serial: "s" }]);
  expect(told).toEqual([
    ["scale", true],
    ["scale", false],
    ["scale", true],
  ]);
});
