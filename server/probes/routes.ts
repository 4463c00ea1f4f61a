import { isRecord } from "../../app/core/records/json";
import { virtualProbes } from "../../app/platform/virtualDevices";
import { Refusal, type Routes, textOf } from "../http/call";
import { createWatchedPage } from "../virtual/watchedPage";
import { ProbeAir } from "./bridge";
import page from "./page.html?raw";
import type { ProbeCondition, ProbeModel, VirtualProbe } from "./virtualProbe";

const TIME_BETWEEN_LOOKS = 500;

const describe = ({ model, condition, isConnected, display }: VirtualProbe) => ({
  ...model,
  condition,
  isConnected,
  value: display,
});

/** The probes of a server, and the page on which people hold them into food. */
export function createProbes(models: readonly ProbeModel[]) {
  const watched = createWatchedPage(virtualProbes, page, () => air.probes.map(describe), TIME_BETWEEN_LOOKS);
  const air = new ProbeAir(models, watched.tellWatchers);
  const find = (deviceUuid: string | undefined): VirtualProbe => {
    const probe = air.probes.find(({ model }) => model.deviceUuid === deviceUuid);
    if (!probe) throw new Refusal(404, "No such probe");
    return probe;
  };
  const routes: Routes = {
    ...watched.routes,
    [`POST ${virtualProbes}/set`]: ({ body }) => {
      const changes = isRecord(body.changes) ? (body.changes as Partial<ProbeCondition>) : {};
      find(textOf(body, "deviceUuid")).set(changes);
      return { body: {} };
    },
    [`POST ${virtualProbes}/act`]: ({ body }) => {
      const probe = find(textOf(body, "deviceUuid"));
      if (body.action === "press") probe.press();
      else if (body.action === "jump") probe.jump();
      return { body: {} };
    },
  };
  return { air, routes };
}
