/** Tests say what they run as. */
export const buildConfiguration: unknown = undefined
