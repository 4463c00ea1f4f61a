// All that the application takes from react-relay. The build can't take that package apart, and it has many hooks that nothing
// here uses.

export { default as RelayEnvironmentProvider } from "react-relay/lib/relay-hooks/RelayEnvironmentProvider";
export { default as useFragment } from "react-relay/lib/relay-hooks/useFragment";
export { default as useRelayEnvironment } from "react-relay/lib/relay-hooks/useRelayEnvironment";
export { graphql } from "relay-runtime";
