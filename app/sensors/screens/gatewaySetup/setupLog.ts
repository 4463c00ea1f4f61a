/*
 * Turns the outcome of a gateway set-up into one log entry. Failures and successes both start from
 * the fields that describe picks and then add their own result, so a field added to describe
 * reaches both kinds of entry.
 */
import { type LogFields, logSensors } from "../../../core/logging";
import type { HubFailure } from "../../state/gatewaySetup";
import type { ConfigurationStep, GatewaySetup } from "./setup";

/**
 * The map is Partial: a step without an entry here is logged with configurationStep undefined.
 * PROGRESS and SUCCESS share one name, so the log can't tell them apart by it.
 */
const NAMES_IN_LOG: Partial<Record<ConfigurationStep, string>> = {
  NETWORK: "network",
  CONNECT_NETWORK: "wifi",
  NAME: "name",
  PROGRESS: "configuring",
  SUCCESS: "configuring",
};

/** What the log gets of a set-up, which must never be the password. */
const describe = ({ step, networkName, hubName, hub, hubWifiMacAddress }: GatewaySetup): LogFields => ({
  category: "configuration",
  configurationStep: NAMES_IN_LOG[step],
  networkName,
  hubName,
  hubBluetoothMacAddress: hub.toLowerCase(),
  hubWifiMacAddress: hubWifiMacAddress.toLowerCase(),
});

export const logFailure = (setup: GatewaySetup, { code, message }: HubFailure, domain: string): void => {
  const name = setup.step === "NAME" ? "name hub page error" : "configuration failure";
  const error = { errorCode: code, "%error": String(code), result: "error" };
  logSensors(name, { ...describe(setup), domain, message, ...error });
};

export const logSuccess = (setup: GatewaySetup): void =>
  void logSensors("configuration success", { ...describe(setup), result: "success" });
