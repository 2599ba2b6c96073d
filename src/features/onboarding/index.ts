export { DNASplashView } from './dna_splash_view'
