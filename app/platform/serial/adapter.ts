/** The maker of the adapters through which scales are plugged in. The blank at the end is the maker's. */
export const SERIAL_ADAPTER_MANUFACTURER = "Prolific Technology Inc. ";
