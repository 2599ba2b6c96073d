import { AppRepository } from '../../../api/app/app_repository'
import type { LanguageData } from '../../../api/app/language'
import { accepted, initialLoadState, type LoadState, load } from '../../../api/load_and_send'
import { type LocationData, LocationRepository } from '../../../api/locations/location_repository'
import { Bloc, type Emit, EventOf } from '../../../core/bloc'
import type { Language } from '../../../core/language'
import { userRepository } from '../../../session/user_repository'
import { analyticsRepository } from '../../../telemetry/analytics_repository'

export class ChangeLanguageLoaded extends EventOf<ChangeLanguageBloc> {}
/** Saves the language on the server. */
export class ChangeLanguageSelected extends EventOf<ChangeLanguageBloc, { language: Language }> {}
export class ChangeRegionSelected extends EventOf<ChangeLanguageBloc, { location: LocationData }> {}
/** Selects a language without saving it. */
export class SetSelectedLanguageEvent extends EventOf<ChangeLanguageBloc, { language: LanguageData }> {}

export type ChangeLanguageState = LoadState & {
  readonly languages: readonly LanguageData[]
  readonly selectedLanguage: LanguageData | null
  readonly locations: readonly LocationData[]
  readonly selectedLocation: LocationData | null
  readonly changedLocation: boolean
  readonly changedLanguage: boolean
}

export class ChangeLanguageBloc extends Bloc<ChangeLanguageState> {
  constructor(
    private readonly app = new AppRepository(),
    private readonly places = new LocationRepository(),
  ) {
    super({
      ...initialLoadState,
      languages: [],
      selectedLanguage: null,
      locations: [],
      selectedLocation: null,
      changedLocation: false,
      changedLanguage: false,
    })
    this.on(ChangeLanguageLoaded, this.onLoaded, 'restartable')
    this.on(ChangeLanguageSelected, this.onLanguageSelected)
    this.on(ChangeRegionSelected, this.onRegionSelected)
    this.on(SetSelectedLanguageEvent, ({ language }, emit) =>
      emit({ selectedLanguage: language, changedLanguage: true }),
    )
  }

  private onLoaded(_: ChangeLanguageLoaded, emit: Emit<ChangeLanguageState>) {
    return load(emit, async () => {
      const [languages, selectedLocation, locations] = await Promise.all([
        this.app.getLanguages(userRepository.profileId).then(accepted),
        this.places.getLocation().then(accepted),
        this.places.getAllLocations().then(accepted),
      ])
      if (languages.length === 0 || locations.length === 0) throw new Error('No languages or regions')
      return { languages, locations, selectedLocation }
    })
  }

  private onLanguageSelected({ language }: ChangeLanguageSelected) {
    // Analytics expects "zh_HK" from this page, but "zh-HK" from the dialog for the language.
    void analyticsRepository.logChangeLanguageEvent(language === 'zh-HK' ? 'zh_HK' : language)
    const hasAccount = userRepository.getToken() !== null
    if (hasAccount) this.app.switchLanguage(language, userRepository.profileId).catch(() => {})
  }

  private onRegionSelected({ location }: ChangeRegionSelected, emit: Emit<ChangeLanguageState>) {
    emit({ selectedLocation: location, changedLocation: true })
    void analyticsRepository.logEvent('change_region', { location: location.locationName })
  }
}
