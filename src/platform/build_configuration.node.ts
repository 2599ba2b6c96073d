/** Tests call `installBuildSettings` instead. */
export const buildConfiguration: unknown = undefined
