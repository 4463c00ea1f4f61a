import { graphql } from "relay-runtime";

// What items read of their sensor.
graphql`
  fragment sensorDevice_device on SensorDevice {
    id
    name
    simulation
    simulationSensitivity
    sensorZone {
      id
    }
    readings(filter: { readingTypes: [TEMPERATURE, TEMPERATURE_SIMULATED] }) {
      type
      value
      readingTimestamp
    }
    scenarioEvents(filter: { isCurrent: true }) {
      id
      description
      startTimestamp
      endTimestamp
      condition {
        id
        readingType
      }
      scenario {
        id
        isActive
      }
    }
  }
`;
