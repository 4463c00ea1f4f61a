import type { ComponentType } from "react";
import { graphql } from "react-relay";
import type { ItemResultRecord } from "./itemResultRecord";
import type { ListInstanceRecord } from "./listInstanceRecord";

graphql`
  fragment SensorMeasurementInfo_itemResult on ItemResult {
    id
  }
`;

graphql`
  fragment SensorMeasurementInfo_listInstance on ListInstance {
    id
  }
`;

interface Props {
  readonly itemResult: ItemResultRecord;
  readonly listInstance?: ListInstanceRecord;
}

/** Says that a sensor gave the answer. */
export const SensorMeasurementInfo: ComponentType<Props> = () => null;
