/*
 * Runs one timed search on a driver and tells its start, its finds and its end. Connected devices
 * that are known already and newly scanned ones pass through the same filters. Each search has its
 * own `isOver`, which silences results that arrive after it.
 */
import { clock, type TimerHandle } from "../clock";
import { type BleDriver, type FoundDevice, onlyWith } from "./driver";
import type { BleDiscovery } from "./types";
import { longUuid } from "./uuids";

interface Told {
  readonly onStarted: () => void;
  readonly onFound: (device: FoundDevice, groupId?: string) => void;
  readonly onFinished: () => void;
}

/** One search at a time: a newer one takes the place of the last, which ends without a word. */
export function createSearch(driver: BleDriver, { onStarted, onFound, onFinished }: Told) {
  let endLast = () => {};

  const begin = ({ timeout, advertisementUuids = [], deviceNameRegex = "", groupId }: BleDiscovery): void => {
    endLast();
    let isOver = false;
    let stopScan = () => {};
    let timer: TimerHandle;
    const end = () => {
      isOver = true;
      clock.clearTimeout(timer);
      stopScan();
    };
    // Reached by the timer or by a failed scan; whichever comes second does nothing.
    const finish = () => {
      if (isOver) return;
      end();
      onFinished();
    };
    endLast = end;
    timer = clock.setTimeout(finish, timeout);
    onStarted();
    const name = new RegExp(deviceNameRegex);
    const report = (device: FoundDevice) => {
      if (!isOver && name.test(device.name ?? "")) onFound(device, groupId);
    };
    const services = advertisementUuids.map(longUuid);
    // Connected devices are near too, but do not advertise.
    void driver.getKnownDevices().then(
      (known) => known.filter(({ connected }) => connected).forEach(onlyWith(services, report)),
      () => {},
    );
    // The search may end before the driver hands over its stop function. `end` has then called
    // only the empty one, so the scan is stopped here.
    driver.scan(services, report).then((stop) => {
      stopScan = stop;
      if (isOver) stop();
    }, finish);
  };

  const cancel = (): void => {
    endLast();
    onFinished();
  };
  return { begin, cancel };
}
