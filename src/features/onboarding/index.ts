export { Helix } from './helix'
