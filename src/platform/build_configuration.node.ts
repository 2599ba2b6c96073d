/** Unit tests have no build configuration. They call `installBuildSettings` instead. */
export const buildConfiguration: unknown = undefined
