import { presignedAddress } from "../files";
import type { Answers } from "./context";

export const fileAnswers: Answers = {
  CompanyFile: {
    /** Devices give the path in their own folder here; the server has no such folder and gives an address. */
    fileURI: ({ s3File }, _, { services, call }) =>
      s3File ? presignedAddress(services, call, "GET", String(s3File)) : null,
  },
};
