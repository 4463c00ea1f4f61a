interface Props {
  readonly sensorDeviceId: string;
}

/** When a sensor's alerts are off. */
export const AlertScheduleTab = (_props: Props) => null;
