/** The maker of the adapters through which scales are plugged in. */
export const SERIAL_ADAPTER_MANUFACTURER = "Prolific Technology Inc.";
