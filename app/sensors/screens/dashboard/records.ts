/*
 * Derives the record types of the dashboard from the generated Relay types, so a changed selection
 * changes them too.
 */
import type { SensorsMainContainer_event$data } from "./__generated__/SensorsMainContainer_event.graphql";
import type { SensorsMainContainer_online_Query$data } from "./__generated__/SensorsMainContainer_online_Query.graphql";
import type { LightCard_light$data } from "./lights/__generated__/LightCard_light.graphql";

export type Data = SensorsMainContainer_online_Query$data;
/**
 * `NonNullable` strips null from the list; the element type stays as generated.
 */
export type Sensor = NonNullable<Data["sensorDevices"]>[number];
export type Gateway = NonNullable<Data["sensorHubs"]>[number];
/**
 * Without the fragment marker, a plain object with the same fields fits as well.
 */
export type Light = Omit<LightCard_light$data, " $fragmentType">;
export type AlertEvent = Omit<SensorsMainContainer_event$data, " $fragmentType">;
