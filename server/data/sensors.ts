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

// What no device keeps of sensors. Ids are those of the database, times unix seconds, temperatures degrees Celsius.

/** What is measured where a sensor is, on average. */
export interface Climate {
  readonly celsius: number;
  readonly humidity: number;
  /** Percent. */
  readonly battery: number;
  /** dBm. */
  readonly signal: number;
}

/** Named like the sensor in its place. */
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

/** Something that happens to a sensor, or to the gateway that it reports to. */
export interface SensorIncident {
  readonly id: string;
  /** Those that it happens to. */
  readonly sensorIds: readonly string[];
  readonly gatewayId?: string;
  readonly start: number;
  /** It lasts. */
  readonly end: number | null;
  /** How much warmer it gets, as behind an open door. Without it, nothing is heard any more. */
  readonly degrees?: number;
  /** The battery, which runs down on the way there. */
  readonly battery?: number;
}

/** Of a LoRaWAN gateway. Named like it. */
export interface GatewayDetails {
  readonly id: string;
  readonly loRaNodeId: string;
}

/** What a rule has beside its condition. Named like it. */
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

/** What an alert has beside its times: its rule as it was then, and who was told. Named like it. */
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

/** Alerts of a sensor are off for a while. */
export interface AlertPause {
  readonly id: string;
  readonly sensorId: string;
  readonly reason: string | null;
  readonly start: number;
  readonly end: number;
  readonly readingTypes: readonly SensorReadingTypeEnum[];
}

/** Alerts of a sensor are off again and again. */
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

/** A kind of unit. */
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

/** Named like the location. */
export interface SensorAdmins {
  readonly id: string;
  readonly personIds: readonly string[];
}
