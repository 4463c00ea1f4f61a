import type { Arguments } from "../schema/inputs";

type Mutations = Arguments["Mutation"];
/** An input with an `id` names what it changes. Of all others somebody has to say it here. */
type MutationWithoutId = {
  [Name in keyof Mutations]: Mutations[Name]["input"] extends { readonly id: unknown } ? never : Name;
}[keyof Mutations];

const MAKES_NEW = {
  // People, places and devices
  createPerson: true,
  updatePersonsFavoriteFiles: false,
  updateDevice: false,

  // Lists and their items
  createListInstance: true,
  createNewListFromScratch: true,
  retryListInstance: true,
  submitListItems: false,
  updateListInstanceFromItemResultChange: false,
  updateListInstanceFromItemResultsChange: false,
  assignListItem: false,
  configureFollowUpCorrectiveAction: true,
  createListSchedule: true,
  updateListSchedule: false,

  // Files and notes
  createInformationFile: true,
  createNote: true,
  addActionToNote: true,
  markNoteReadByPerson: false,
  markNotesReadByPerson: false,

  // Labels, products and processes
  resetPrepList: false,
  createWorkflowInstance: true,
  stopWorkflowInstance: false,
  deleteWorkflowInstance: false,

  // Printers. Corrected labels are printed, whatever has come out before.
  createPrinter: true,
  setDefaultPrinter: false,
  printLabels: false,

  // Sensors
  connectSensor: false,
  configureSensorHub: false,
  deactivateSensorHub: false,
  createSensorDevices: true,
  nameSensorDevice: false,
  replaceSensorDeviceHardware: false,
  deactivateSensorZone: false,
  createLoRaGateway: true,
  createVisualAlertDevice: true,
  assignSensorAdmins: false,
  createScenario: true,
  addSensorDeviceToScenario: false,
  createScenarioNotification: true,
  createSensorAlertDisable: true,
  createSensorZoneBlackout: true,

  // Hours and shifts
  clockIn: true,
  createShiftActivity: true,
  createGeoLocation: true,
  pickupShift: true,
  cancelShiftPickup: false,
  tradeShift: true,
  cancelShiftTrade: false,
  createScheduleAvailability: true,
  createScheduleAvailabilityGroup: true,
  createScheduleAvailabilityException: true,

  // All else
  createAnnouncementConfirmation: true,
  createReviewHistory: true,
  createWorkOrderInstance: true,
  deleteWorkOrderInstances: false,
  createInstanceManualEmail: true,
} satisfies Record<MutationWithoutId, boolean>;

/** Whether a mutation makes something new, which is to be there once, however many tries it takes. */
export const makesNew = (mutation: string): boolean =>
  (MAKES_NEW as Readonly<Record<string, boolean | undefined>>)[mutation] === true;
