import { presignedAddress } from "../files";
import type { Answers } from "./context";

export const fileAnswers: Answers = {
  CompanyFile: {
    /** A device has files in a folder of its own; here they have addresses. */
    fileURI: ({ s3File }, _, { services, call }) =>
      s3File ? presignedAddress(services, call, "GET", String(s3File)) : null,
  },
};
