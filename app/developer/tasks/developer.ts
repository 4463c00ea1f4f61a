import type { SagaGenerator } from "typed-redux-saga";

/** Carries out what the developer tools ask of devices. */
export function* developer(): SagaGenerator<void> {}
