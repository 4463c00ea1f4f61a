/*
 * Gathers the answers of the sensor modules into one list, so a new module takes effect through
 * this list only when it is imported and added here.
 */
import type { Answers } from "../context";
import { sensorAdminAnswers } from "./admins";
import { alertAnswers } from "./alerts";
import { alertsOffAnswers } from "./alertsOff";
import { sensorDeviceAnswers } from "./devices";
import { gatewayAnswers } from "./gateways";
import { lightAnswers } from "./lights";
import { notificationAnswers } from "./notifications";
import { scenarioAnswers } from "./scenarios";
import { sensorTemplateAnswers } from "./templates";

export const sensorAnswers: readonly Answers[] = [
  sensorAdminAnswers,
  alertAnswers,
  alertsOffAnswers,
  sensorDeviceAnswers,
  gatewayAnswers,
  lightAnswers,
  notificationAnswers,
  scenarioAnswers,
  sensorTemplateAnswers,
];
