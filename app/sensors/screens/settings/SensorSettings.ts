/*
 * Holds the Relay documents with which sensor settings are read and saved. One query loads the
 * named sensors, the roles and the template groups together, and another reads a single sensor
 * again; both spread the same fragment, so a sensor has the same shape either way. The mutations
 * ask for nothing but ids in return, so a saved value doesn't reach the Relay store through the
 * response: the sensor has to be read again, or the caller has to write the store itself. Relay's
 * compiler wants operation names to begin with the module's name, hence the long prefixes.
 */
import { graphql } from "react-relay";

// The queries and mutations for the settings of sensors. All of them go to the server.

export const settingsQuery = graphql`
  query SensorSettings_online_Query($mode: ModeInput!) {
    sensorDevices(mode: $mode, filter: { logicalFilter: { includeUnnamedSensorDevices: false } }) {
      ...SensorSettings_sensor @relay(mask: false)
    }
    roles(mode: $mode) {
      id
      name
      isActive
      isSensorAdmin
      location {
        id
        name
      }
      contentGroup {
        id
        name
      }
      people {
        id
        isActive
        firstName
        lastName
        emails {
          id
          email
          isActive
          isPrimary
        }
        phoneNumbers {
          id
          number
          isActive
          isPrimary
        }
        profilePic {
          id
          fileURI
        }
      }
    }
    sensorTemplateGroups(mode: $mode) {
      edges {
        node {
          id
          isActive
          templates {
            id
            name
            isActive
            unitType
            simulation
            simulationSensitivity
            sensorZone {
              id
              device {
                id
              }
            }
          }
        }
      }
    }
  }
`;

/**
 * Reads one sensor without loading the roles and templates again. Relay keeps records by id, so
 * the result also updates the sensor that settingsQuery put in the store.
 */
export const sensorQuery = graphql`
  query SensorSettings_online_sensor_Query($id: ID!) {
    sensorDevice(id: $id) {
      ...SensorSettings_sensor @relay(mask: false)
    }
  }
`;

// Not assigned to anything, because the Relay compiler picks it up from the source and the two
// queries spread it by name. They do so with mask: false, so its fields stand directly in the
// query's data and no useFragment is needed. A field added here is fetched for each sensor of the
// full query.
graphql`
  fragment SensorSettings_sensor on SensorDevice {
    id
    name
    type
    isActive
    userReadableId
    simulation
    simulationSensitivity
    location {
      id
    }
    sensorTemplate {
      id
      name
      unitType
    }
    readings {
      type
      value
      readingTimestamp
    }
    scenarios {
      id
      name
      isActive
      isSystemAlert
      alertType
      behavior
      conditionType
      readingType
      reading
      secondReading
      unit
      duration
      durationInterval
      window
      windowInterval
      immutable
      location {
        id
      }
      contentGroup {
        id
        name
      }
      listTemplates {
        id
        isActive
        title
      }
      notifications {
        id
        isActive
        enablePushNotification
        enableEmailNotification
        enableSMSNotification
        notifyCompanyAdmins
        notifyContentGroupAdmins
        notifyLocationAdmins
        sendReminder
        roles {
          id
          name
        }
      }
    }
  }
`;

/**
 * Only the id of the new scenario comes back. Its other fields are missing from the store until a
 * query reads them.
 */
export const createScenario = graphql`
  mutation SensorSettings_online_createScenario_Mutation($input: CreateScenarioInput!) {
    createScenario(input: $input) {
      scenario {
        id
      }
    }
  }
`;

/**
 * Answers with the scenario and not with the sensor, so the sensor's own list of scenarios in the
 * store stays as it was until the sensor is read again.
 */
export const addSensorDeviceToScenario = graphql`
  mutation SensorSettings_online_addSensorDeviceToScenario_Mutation($input: AddSensorDeviceToScenarioInput!) {
    addSensorDeviceToScenario(input: $input) {
      scenario {
        id
      }
    }
  }
`;

/**
 * The edited values aren't part of the response, so on its own it leaves the old ones in the
 * store.
 */
export const updateScenario = graphql`
  mutation SensorSettings_online_updateScenario_Mutation($input: UpdateScenarioInput!) {
    updateScenario(input: $input) {
      scenario {
        id
      }
    }
  }
`;

/**
 * The response leaves out isActive, which the fragment does read, so the store doesn't learn from
 * it that the scenario was switched off.
 */
export const deactivateScenario = graphql`
  mutation SensorSettings_online_deactivateScenario_Mutation($input: DeactivateScenarioInput!) {
    deactivateScenario(input: $input) {
      scenario {
        id
      }
    }
  }
`;

/** A mutation for each channel, since one save can add only one record with each mutation. */
export const createNotification = {
  push: graphql`
    mutation SensorSettings_online_createPushNotification_Mutation($input: CreateScenarioNotificationInput!) {
      createScenarioNotification(input: $input) {
        scenarioNotification {
          id
        }
      }
    }
  `,
  email: graphql`
    mutation SensorSettings_online_createEmailNotification_Mutation(
      $input: CreateScenarioNotificationInput!
    ) {
      createScenarioNotification(input: $input) {
        scenarioNotification {
          id
        }
      }
    }
  `,
  sms: graphql`
    mutation SensorSettings_online_createSMSNotification_Mutation($input: CreateScenarioNotificationInput!) {
      createScenarioNotification(input: $input) {
        scenarioNotification {
          id
        }
      }
    }
  `,
};

/**
 * Not split by channel as createNotification is. On a notification that exists, the channels are
 * flags that the fragment reads, such as enablePushNotification.
 */
export const updateNotification = graphql`
  mutation SensorSettings_online_updateScenarioNotification_Mutation(
    $input: UpdateScenarioNotificationInput!
  ) {
    updateScenarioNotification(input: $input) {
      scenarioNotification {
        id
      }
    }
  }
`;

/**
 * The id in the response doesn't take the notification out of its scenario's list: Relay drops a
 * linked record only through an updater, a directive or a new read.
 */
export const deleteNotification = graphql`
  mutation SensorSettings_online_deleteScenarioNotification_Mutation(
    $input: DeleteScenarioNotificationInput!
  ) {
    deleteScenarioNotification(input: $input) {
      scenarioNotification {
        id
      }
    }
  }
`;

/**
 * The fragment reads simulation and simulationSensitivity, but this response carries neither, so
 * new values show up with the next read of the sensor.
 */
export const updateSimulation = graphql`
  mutation SensorSettings_online_updateSensorDeviceSimulation_Mutation(
    $input: UpdateSensorDeviceSimulationInput!
  ) {
    updateSensorDeviceSimulation(input: $input) {
      sensorDevice {
        id
      }
    }
  }
`;

/**
 * The server field behind this is createSensorDevices, the one to look for when following the
 * call. It answers with a list of sensors.
 */
export const updateTemplate = graphql`
  mutation SensorSettings_online_updateSensorTemplate_Mutation($input: CreateSensorDevicesInput!) {
    createSensorDevices(input: $input) {
      sensorDevices {
        id
      }
    }
  }
`;
