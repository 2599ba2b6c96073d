import { Component, type ReactNode } from 'react'
import { logError } from '../../telemetry/error_log'
import { LoadFailedView } from './load_states'

interface ErrorBoundaryProps {
  readonly children: ReactNode
}

export class ErrorBoundary extends Component<ErrorBoundaryProps, { readonly hasFailed: boolean }> {
  override state = { hasFailed: false }

  static getDerivedStateFromError() {
    return { hasFailed: true }
  }

  override componentDidCatch(error: Error) {
    void logError(error, error.stack)
  }

  override render() {
    if (this.state.hasFailed) return <LoadFailedView onRetry={() => this.setState({ hasFailed: false })} />
    return this.props.children
  }
}
