/*
 * Finds the model that belongs to the name a probe gives itself. The table pairs each name with a
 * definition, some of them ready-made and some built here from a shared factory. Its order is part
 * of the behavior: where one name holds several models, the earlier entry hides the later ones, so
 * a more specific name has to stand before a more general one.
 */
import { probeNames } from "../../platform/bluetoothLowEnergy/kinds";
import { BD_PROBE, bdProbe } from "./models/bd";
import { BT_PROBE, btProbe } from "./models/bt";
import { buttonProbe } from "./models/buttonProbe";
import { CA_PROBE, caProbe } from "./models/ca";
import { DT_PROBE, dtProbe } from "./models/dt";
import { FL_TPM_PROBE, flTpmProbe } from "./models/flTpm";
import { PB_TPM_PROBE, pbTpmProbe } from "./models/pbTpm";
import { RT_PROBE, rtProbe } from "./models/rt";
import { temperatureProbe } from "./models/temperatureProbe";
import { TT_PROBE, ttProbe } from "./models/tt";
import type { ProbeDeviceConfig } from "./Probe";

const { CA_2, TK, TP_IR, TP } = probeNames;

/** The first model counts whose name is part of the probe's name. */
const models: readonly (readonly [name: string, definition: ProbeDeviceConfig])[] = [
  [CA_PROBE, caProbe],
  [CA_2, temperatureProbe(CA_2, "CA")],
  [BD_PROBE, bdProbe],
  [BT_PROBE, btProbe],
  [TK, buttonProbe(TK, "TK")],
  [TP_IR, buttonProbe(TP_IR, "TP")],
  [TP, buttonProbe(TP, "TP")],
  [TT_PROBE, ttProbe],
  [RT_PROBE, rtProbe],
  [DT_PROBE, dtProbe],
  [FL_TPM_PROBE, flTpmProbe],
  [PB_TPM_PROBE, pbTpmProbe],
];

/** The names for which searches look. */
export const deviceNames: readonly string[] = Object.values(probeNames);

/**
 * A missing name matches no entry and gives undefined, like an unknown one.
 */
export const getDeviceConfigForName = (name: string | null | undefined): ProbeDeviceConfig | undefined =>
  models.find(([model]) => name?.includes(model))?.[1];
