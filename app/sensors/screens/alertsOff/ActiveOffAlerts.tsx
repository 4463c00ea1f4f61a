interface Props {
  readonly sensorDeviceId: string;
}

/** That alerts of a sensor are off now. */
export const ActiveOffAlerts = (_props: Props) => null;
