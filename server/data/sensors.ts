import type {
  DaysOfTheWeek,
  DurationIntervalEnum,
  ImmutableScenarioFieldEnum,
  ScenarioAlertTypeEnum,
  ScenarioBehaviorEnum,
  ScenarioConditionTypeEnum,
  ScenarioNotificationMethodEnum,
  SensorHistoryActionEnum,
  SensorReadingTypeEnum,
  SensorUnitTypeEnum,
  SimulationSensitivityEnum,
  SimulationTypeEnum,
} from "../../app/graphql/schema/inputs";

// Data of sensors that devices don't store. Ids are those of the database, times unix seconds, temperatures degrees
// Celsius.

/** Average values at the place of a sensor. */
export interface Climate {
  readonly celsius: number;
  readonly humidity: number;
  /** Percent. */
  readonly battery: number;
  /** dBm. */
  readonly signal: number;
}

/** The id is that of the sensor's device. */
export interface SensorDetails {
  readonly id: string;
  readonly climate: Climate;
  readonly templateId: string | null;
  readonly configureTime: number;
  readonly isShaken: boolean;
}

export interface SensorHistoryEntry {
  readonly id: string;
  readonly sensorId: string;
  readonly action: SensorHistoryActionEnum;
  readonly hardwareId: string;
  readonly time: number;
}

/** An incident of a sensor, or of the gateway that it reports to. */
export interface SensorIncident {
  readonly id: string;
  readonly sensorIds: readonly string[];
  readonly gatewayId?: string;
  readonly start: number;
  /** Null while it lasts. */
  readonly end: number | null;
  /** How much warmer it gets, as behind an open door. Without it the sensors fall silent. */
  readonly degrees?: number;
  /** Percent that the battery has left in the end. */
  readonly battery?: number;
}

/** What a LoRaWAN gateway has beside its row, which has the same id. */
export interface GatewayDetails {
  readonly id: string;
  readonly loRaNodeId: string;
}

/** What a rule has beside its row, which has the same id and the condition. */
export interface ScenarioDetails {
  readonly id: string;
  readonly alertType: ScenarioAlertTypeEnum;
  readonly conditionType: ScenarioConditionTypeEnum;
  readonly window: number | null;
  readonly windowInterval: DurationIntervalEnum | null;
  readonly isSettingsAlert: boolean;
  readonly isSystemAlert: boolean;
  readonly immutable: readonly ImmutableScenarioFieldEnum[];
  readonly listTemplateIds: readonly string[];
  /** Null for all sensors and gateways. */
  readonly sensorIds: readonly string[] | null;
}

export interface ScenarioNotification {
  readonly id: string;
  readonly scenarioId: string;
  readonly isActive: boolean;
  readonly enablePushNotification: boolean;
  readonly enableEmailNotification: boolean;
  readonly enableSMSNotification: boolean;
  readonly notifyCompanyAdmins: boolean;
  readonly notifyContentGroupAdmins: boolean;
  readonly notifyLocationAdmins: boolean;
  readonly notifyOnEventStart: boolean;
  readonly notifyOnEventEnd: boolean;
  readonly sendReminder: boolean;
  readonly reminderInterval: number | null;
  readonly reminderUnit: DurationIntervalEnum | null;
  readonly roleIds: readonly string[];
}

/** What an alert has beside its row, which has the same id and the times: its rule as it was then, and who was told. */
export interface AlertDetails {
  readonly id: string;
  readonly alertType: ScenarioAlertTypeEnum;
  readonly readingType: SensorReadingTypeEnum;
  readonly behavior: ScenarioBehaviorEnum | null;
  readonly reading: number | null;
  readonly secondReading: number | null;
  readonly value: number | null;
  readonly told: readonly {
    readonly id: string;
    readonly method: ScenarioNotificationMethodEnum;
    readonly personId: string;
  }[];
}

/** Turns a sensor's alerts off for a while. */
export interface AlertPause {
  readonly id: string;
  readonly sensorId: string;
  readonly reason: string | null;
  readonly start: number;
  readonly end: number;
  readonly readingTypes: readonly SensorReadingTypeEnum[];
}

/** Turns a sensor's alerts off at the same hours of each week. */
export interface AlertBlackout {
  readonly id: string;
  readonly sensorId: string;
  readonly isActive: boolean;
  readonly startTime: string;
  readonly endTime: string;
  readonly daysOfTheWeek: readonly DaysOfTheWeek[];
  readonly createTime: number;
  readonly updateTime: number;
}

export interface AlertLight {
  readonly id: string;
  readonly devEUI: string;
  readonly name: string;
  readonly isActive: boolean;
  readonly enqueueTime: number;
}

/** What a sensor can be installed in, with the usual rules for it. */
export interface SensorTemplate {
  readonly id: string;
  readonly name: string;
  readonly unitType: SensorUnitTypeEnum;
  readonly simulation: SimulationTypeEnum;
  readonly simulationSensitivity: SimulationSensitivityEnum;
  readonly conditions: readonly {
    readonly readingType: SensorReadingTypeEnum;
    readonly behavior: ScenarioBehaviorEnum;
    readonly reading: number;
    readonly duration: number;
  }[];
}

export interface SensorTemplateGroup {
  readonly id: string;
  readonly name: string;
  readonly icon: string;
  readonly templates: readonly SensorTemplate[];
}

/** The id is that of the location. */
export interface SensorAdmins {
  readonly id: string;
  readonly personIds: readonly string[];
}
