// The paths of the test's steps, within its own window. The application's route doesn't change.

export const NETWORK_TEST_SELECTION = "/networkTest/selection";
export const NETWORK_TEST_HOST = "/networkTest/host";
export const NETWORK_TEST_CONNECT_OPTION = "/networkTest/connect";
export const NETWORK_TEST_INPUT_ADDRESS = "/networkTest/ipAddress";
export const NETWORK_TEST_CONNECTION = "/networkTest/testing";
export const NETWORK_TEST_RESULT = "/networkTest/result";

/** The address is whatever was scanned or typed. */
export const getTestPath = (ipAddress: string): string =>
  `${NETWORK_TEST_CONNECTION}/${encodeURIComponent(ipAddress)}`;
