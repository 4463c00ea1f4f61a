interface Props {
  readonly sensorDeviceId: string;
  /** When the sensor was added, in seconds. */
  readonly createTimestamp: number | null | undefined;
}

export const InstallationBanner = (_props: Props) => null;
