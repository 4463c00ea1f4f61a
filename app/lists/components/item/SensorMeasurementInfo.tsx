import type { ComponentType } from "react";
import { graphql } from "react-relay";
import type { ItemResultRecord } from "./itemResultRecord";

graphql`
  fragment SensorMeasurementInfo_itemResult on ItemResult {
    id
  }
`;

/** Says that a sensor gave the answer. */
export const SensorMeasurementInfo: ComponentType<{ readonly itemResult: ItemResultRecord }> = () => null;
